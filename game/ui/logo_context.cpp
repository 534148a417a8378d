/*
 * Turns the three indices of a signboard into a picture and two colours. Symbols and colours share
 * one table, LogoDict. Each setter checks its index against that table, stores the index it
 * settled on and then publishes the matching picture or colour, so indices and shown values change
 * together.
 */
#include "game/ui/logo_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(LogoContext, Sprite, BackColor, SymbolColor, PressLogoButton)

namespace {
// A row with an empty ColorCode is a symbol. The index of a colour therefore gives the fallback,
// just as a missing row does.
int SymbolOr(int fallback, int index) {
  auto row = DataContainer::Instance()->LogoDict.Find(index);
  return row && row->ColorCode.empty() ? index : fallback;
}
int ColorOr(int fallback, int index) {
  auto row = DataContainer::Instance()->LogoDict.Find(index);
  return row && !row->ColorCode.empty() ? index : fallback;
}
// Needs a row with a readable ColorCode. ColorOr does not look up its fallback, so the table must
// contain both default colours.
Rgba ColorOf(int index) { return *Rgba::Parse(DataContainer::Instance()->LogoDict.at(index).ColorCode); }
}  // namespace

std::shared_ptr<LogoContext> LogoContext::Shared() {
  static const Static<std::shared_ptr<LogoContext>> s_shared;
  // The save is read here once, when the object is made. Later calls return it as it stands.
  if (!*s_shared) {
    *s_shared = Make<LogoContext>();
    (*s_shared)->Refresh();
  }
  return *s_shared;
}

void LogoContext::Refresh() {
  auto user = Saved::User();
  Refresh(user->LogoSymbol, user->LogoBackColor, user->LogoSymbolColor);
}
void LogoContext::Refresh(int symbolIndex, int backColorIndex, int symbolColorIndex) {
  SetSprite(symbolIndex);
  SetBackColor(backColorIndex);
  SetSymbolColor(symbolColorIndex);
}
void LogoContext::SetSprite(int index) {
  SymbolIndex = SymbolOr(DefaultSymbolIndex, index);
  Sprite.Set(ObjectFactory::GetLogoSprite(SymbolIndex));
}
void LogoContext::SetBackColor(int index) {
  BackColorIndex = ColorOr(DefaultBackColorIndex, index);
  BackColor.Set(ColorOf(BackColorIndex));
}
void LogoContext::SetSymbolColor(int index) {
  SymbolColorIndex = ColorOr(DefaultSymbolColorIndex, index);
  SymbolColor.Set(ColorOf(SymbolColorIndex));
}
void LogoContext::Clear() {
  // Sets the fields directly, because the setters would turn 0 into a default if the table has no
  // such row.
  SymbolIndex = BackColorIndex = SymbolColorIndex = 0;
  Sprite.Set({});
  BackColor.Set({0, 0, 0, 0});
  SymbolColor.Set({0, 0, 0, 0});
}

void LogoContext::PressLogoButton() {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Logo)) return;
  UINavigation::Push(WindowName::Logo);
  Tell(Deed::OpenSignboard);
}
