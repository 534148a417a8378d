#pragma once

// Draws managers in bulk and shows the share of each, to compare with the odds that players are shown. Used in the
// scene manager_gacha, with a column "Normal" and a column "Rare" below its object.
class TEST_ManagerGacha : public Component {
 public:
  int Count = 1000;   // draws per press
  float ScreenY = 0;  // how far down the results are moved

  void Draw(bool isNormal);
  void Clear(bool isNormal);  // the result stays until the next draw

  void Started() override;

 private:
  SceneObject& Part(bool isNormal, const std::string& name) const;
  std::vector<int>& Draws(bool isNormal) { return isNormal ? _normalDraws : _rareDraws; }

  std::vector<int> _normalDraws;
  std::vector<int> _rareDraws;
};
