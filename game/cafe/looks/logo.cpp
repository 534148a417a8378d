/*
 * Paints the signboard from the saved logo, at the start and again whenever the save reports a
 * change of the logo, and passes taps on to the shared LogoContext.
 */
#include "game/cafe/looks/logo.h"

#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/logo_context.h"

FIELDS(Logo, Face, Rim, Ground, Symbol)

void Logo::Started() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [this](ChangeEventType change, const std::any&) {
    if (change == ChangeEventType::Logo) RefreshLogo();
  });
  RefreshLogo();
}

void Logo::OnRaycastReceived() {
  if (CanTapFloor()) LogoContext::Shared()->PressLogoButton();
}

void Logo::RefreshLogo() {
  // A background colour of 0 means that nothing has been painted yet.
  Face->SetActive(Saved::User()->LogoBackColor != 0);
  auto stored = Make<LogoContext>();
  stored->Refresh();
  Rim->Color = stored->SymbolColor.Get();
  Ground->Color = stored->BackColor.Get();
  Symbol->Sprite = stored->Sprite.Get();
}
