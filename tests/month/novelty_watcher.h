#pragma once

#include "tests/month/sights.h"
#include "tests/month/watcher.h"

// Each visit brings something new until only random finds are left, and no visit has too many stories.
class NoveltyWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void AfterVisit() override {
    bool wasAllMet = std::ranges::includes(_seen, SightsOfMonth());
    auto seen = SeenSights();
    std::vector<Sight> news;
    std::ranges::set_difference(seen, _seen, std::back_inserter(news));
    _seen = std::move(seen);
    if (!wasAllMet || std::ranges::count(news, SightKind::Post, &Sight::first) > 0) _dayOfLastSight = Now.Day;

    std::string text;
    for (auto& [kind, index] : news) text += fmt::format(" {} {}", EnumName(kind), index);
    _visits.push_back(fmt::format("the visit until {} brings{}", Now.Text(), text));
    bool isFirstEvening = _visits.size() == 1;  // as long as six visits
    if (std::ranges::count_if(news, IsTale) > MostTales && !isFirstEvening) Complain(_visits.back());
    bool wasBare = std::exchange(_isBare, news.empty() && !wasAllMet);
    _bareVisits += _isBare;
    if (wasBare && _isBare) Complain(_visits.back() + " nothing new, like the one before");
  }

  void AfterLastDay() override {
    EXPECT_LE(_bareVisits, MostBareVisits) << "visits that bring nothing new";
    EXPECT_GE(_dayOfLastSight, Now.Day - 2) << "from then on, only luck brings something new";
  }

  std::vector<std::string> Findings() const override { return _visits; }

 private:
  static constexpr int MostTales = 5;
  static constexpr int MostBareVisits = 2;  // in a month: a visit may happen to end minutes before something new

  // Stories that open a feature, or explain it at its first use, do not count.
  static bool IsTale(const Sight& sight) {
    auto [kind, story] = sight;
    if (kind != SightKind::MainStory) return kind == SightKind::CatStory;
    auto tables = DataContainer::Instance();
    auto condition = tables->GetStoryUnlockCondition(DataTable::StoryType::MainStory, 0, story);
    return condition->ConditionType != DataTable::StoryConditionType::HardCoded &&
           std::ranges::none_of(tables->ContentUnlockDict | std::views::values,
                                [=](auto& content) { return StoryOfLine(content.UnlockMainStoryIndex) == story; });
  }

  std::set<Sight> _seen;
  bool _isBare = false;
  int _bareVisits = 0;
  int _dayOfLastSight = 0;
  std::vector<std::string> _visits;
};
