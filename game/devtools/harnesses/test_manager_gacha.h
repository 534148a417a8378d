#pragma once

// Draws managers in bulk and shows the share of each, to be held against the odds that players are told. It stands in
// the scene manager_gacha, with a column "Normal" and a column "Rare" below its object.
class TEST_ManagerGacha : public Component {
 public:
  int Count = 1000;   // draws at each press
  float ScreenY = 0;  // how much lower the results stand

  void Draw(bool isNormal);
  void Clear(bool isNormal);  // the result stays until the next draw

  void Started() override;

 private:
  SceneObject& Part(bool isNormal, const std::string& name) const;
  std::vector<int>& Draws(bool isNormal) { return isNormal ? _normalDraws : _rareDraws; }

  std::vector<int> _normalDraws;
  std::vector<int> _rareDraws;
};
