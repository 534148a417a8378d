#include "game/ui/context_control.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "tests/on_screen.h"
#include "tests/ui/window_ways.h"
#include "texts/UI.h"

namespace {

void AskQuestion(TestGame&) {
  ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI::NotEnough(),
                                    .Text = ScriptLocalization::UI::NotEnoughGem_Exp(),
                                    .Cancel = ScriptLocalization::UI::Cancel()});
}

void ExplainFame(TestGame&) { ContextControl::OpenTooltipWithTerm(OnScreen("Home/PhoneButton"), {"FameCount"}); }

void ReceivePresents(TestGame&) {
  ContextOf<ReceiveItemWindowContext>()->SetReceiveItems(ScriptLocalization::UI_ReceiveItem_Title::Default(),
                                                         HugePresents());
  UINavigation::Push(WindowName::ReceiveItem);
}

void ToastLevels(TestGame&) { ContextOf<SystemMessageWindowContext>()->ToastLevelUpMessage("Water", 5, 10); }

void OfferSignIn(TestGame&) { ManageAccountWindowContext::Open(AccountPopupType::SignIn); }

const WindowWays AllWays({
    .Feature = "system",
    .Windows =
        {
            {WindowName::Confirm, AskQuestion},
            {WindowName::SystemMessage, ToastLevels},
            {WindowName::Tooltip, ExplainFame},
            {WindowName::ReceiveItem, ReceivePresents},
            {WindowName::Connection},
            {WindowName::Load},
            {WindowName::LoadWithOpeningVideo},
            {WindowName::Overlay},
            {WindowName::Title},
            {WindowName::ManageAccount, OfferSignIn, {"SignIn"}},
            {WindowName::Setting, Ways::InPhone(WindowName::Setting)},
            {WindowName::AccountSettings, Ways::InPhone(WindowName::AccountSettings)},
            {WindowName::AudioSettings, Ways::InPhone(WindowName::AudioSettings)},
            {WindowName::LanguageSettings, Ways::InPhone(WindowName::LanguageSettings)},
            {WindowName::QualitySettings, Ways::InPhone(WindowName::QualitySettings)},
            {WindowName::Notice},
            {WindowName::Att},
            {WindowName::CollectionMessage, Ways::Stay},
        },
});

const UnboundMembers Unbound({
    {"AccountSettingsWindowContext", "IsGoogleSignInAvailable IsAppleSignInAvailable",
     "the one button follows IsSignInAvailable, made of these"},
    {"ReceiveItemWindowContext", "IsShopStorageItems", "it only decides which story follows"},
});

}  // namespace
