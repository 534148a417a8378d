#pragma once

// Shows the prop of the running season in the cafe. Each child is named after its season.
class SeasonalProps : public Component {
 public:
  void CheckSeasonalPropActivate();
  void SetActiveSeasonalProp(int seasonIndex);

  void Started() override;

 private:
  void ShowRunningSeason();
};
