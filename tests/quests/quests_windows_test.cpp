#include "game/progression/quests/quest_manager.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

// Completes some missions for a beginner, and all of the first day in a huge save.
void DoMissions(TestGame&, SaveSize size) {
  auto quests = QuestManager::Instance();
  for (auto mission : quests->GetAllChapterMission(1))
    if (size == SaveSize::Huge || (size == SaveSize::Beginner && mission->Order % 4 == 0))
      quests->SetOnboardingQuestValue(mission->QuestIndex, mission->Target());
}

const UnboundMembers Unbound({
    {"OnboardingQuestCellContext", "IsAllClearedSubMissions", "each tower of the mission shows its own tick"},
});

const WindowWays AllWays({
    .Feature = "quests",
    .Fame = FameFor(ContentType::OnboardingQuest),
    .Prepare = DoMissions,
    .Windows = {{WindowName::OnboardingQuest}},
});

}  // namespace
