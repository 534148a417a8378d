/*
 * Turns the backend's notices into pages and keeps on the device the date up to which they count
 * as read. HasNews compares the newest posting date with that saved one. The start of the game and
 * the player's own request lead to the same window, and IsOpenInSetting, set before the push,
 * tells them apart. Each showing rebuilds the pages and returns to the first; from then on the
 * page number drives the dots and the next button, and hiding saves the newest date.
 */
#include "game/ui/windows/system/notice_window_context.h"

#include "game/app/services/service_settings.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/links.h"
#include "game/foundation/text_util.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/check_marks.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(NoticeCellContext, HeaderText, BodyText, ConfirmButtonTextTerm, HeaderImage, IsUrlIncluded, PressConfirmButton)
FIELDS(NoticeWindowContext, ShouldIgnoreNotice, IsAllConfirmedNotice, IsOpenInSetting, HasNextPage, Page, NoticeCells,
       NavigationDotContexts, PressCancelButton, PressNextButton)

namespace {
constexpr auto IgnoreKey = "IGNORE_NOTICE", ReadKey = "READ_NOTICES_UNTIL";

// The date of the latest notice, as a text that sorts by date.
std::string NewestNotice() {
  auto& notices = BackendManager::Instance()->Notices();
  // An empty text sorts before every other, so without notices HasNews is false whatever was
  // saved.
  if (notices.empty()) return "";
  // The largest unit comes first and each has a fixed width, so comparing two of these texts as
  // strings compares their times.
  return std::ranges::max(notices, {}, &NoticePayload::PostingDate).PostingDate.Text("yyyyMMddHHmmss");
}
}  // namespace

// ---- a page

NoticeCellContext::NoticeCellContext(const NoticePayload& notice)
    : HeaderText(notice.Title), BodyText(notice.Content), HeaderImage(notice.Texture), _url(notice.LinkUrl) {
  auto term = notice.LinkButtonName;
  auto comma = term.find(',');
  // "3,Go,x" gives priority 3 and the term "Go": the commas are at 1 and 4, so 4 - 1 - 1 = 2
  // letters are taken. Without a second comma the count becomes huge and substr takes all that is
  // left. If the text does not begin with a number, it stays whole and the priority stays at its
  // maximum.
  if (auto priority = TextUtil::TryParseInt(term.substr(0, comma))) {
    Priority = *priority;
    if (comma != std::string::npos) term = term.substr(comma + 1, term.find(',', comma + 1) - comma - 1);
  }
  // A term without a translation falls back to the general confirm text, so the button is not left
  // with a raw key.
  ConfirmButtonTextTerm.Set(Localization::Find(term) ? term : ScriptTerms::UI_Notice_Button::Confirm);
  // A notice whose link equals the one in this setting counts as having no link.
  IsUrlIncluded.Set(Links::IsPage(_url) && _url != ServiceSettings::Get("NoticeWithoutLink"));
}

void NoticeCellContext::PressConfirmButton() {
  if (IsUrlIncluded.Get())
    Device::OpenUrl(_url);
  else
    Log::Error("Invalid URL: {}", _url);
}

// ---- the window

bool NoticeWindowContext::HasNews() {
  bool isWanted = GameLogic::Content().IsContentUnlocked(ContentType::Notice) &&
                  !ContextOf<NoticeWindowContext>()->ShouldIgnoreNotice.Get();
  return isWanted && NewestNotice() > Preferences::GetText(ReadKey);
}

Task<> NoticeWindowContext::ShowAtStart() {
  // OpenOnRequest leaves this true on the shared context, so it is cleared before the window opens
  // and reads it.
  ContextOf<NoticeWindowContext>()->IsOpenInSetting.Set(false);
  // If the push does not succeed, there is no window to wait for and the task ends at once.
  if (HasNews() && UINavigation::Push(WindowName::Notice))
    co_await Until([] { return !UINavigation::ContainsWindow(WindowName::Notice); });
}

void NoticeWindowContext::OpenOnRequest() {
  auto window = ContextOf<NoticeWindowContext>();
  window->StartRoutine("Open", window->OpenWithNews());
}

// If there are no notices, the server may not have answered at the sign-in, so it is asked again.
Task<> NoticeWindowContext::OpenWithNews() {
  auto backend = BackendManager::Instance();
  bool isAnswered = true;
  if (backend->Notices().empty()) {
    ConnectionCover::Show();
    isAnswered = co_await backend->FetchNotices();
    ConnectionCover::Hide();
  }
  if (backend->Notices().empty()) {
    // With an answer, the empty list is the truth; without one, the connection is to blame.
    ContextControl::ToastSystemMessage(isAnswered ? ScriptLocalization::UI_Notice::Empty()
                                                  : ScriptLocalization::Backend::Internet_Connection());
    co_return;
  }
  // Must come before the push, because showing the window runs OnPageChanged, which reads it. With
  // a single notice the first page is already the last.
  IsOpenInSetting.Set(true);
  UINavigation::Push(WindowName::Notice);
}

void NoticeWindowContext::Initialize() {
  RememberCheckMarkForToday(*this, ShouldIgnoreNotice, IgnoreKey);
  Listen(Page.OnChanged, &NoticeWindowContext::OnPageChanged);
}

void NoticeWindowContext::OnShowing() {
  DisposeAll(NoticeCells);
  // Notices of equal priority have no fixed order between them, as they are shuffled before the
  // sort. Those without a number share the highest value and come last.
  for (auto& notice : Shuffle(BackendManager::Instance()->Notices())) NoticeCells.Add(Make<NoticeCellContext>(notice));
  MakePageDots(NavigationDotContexts, NoticeCells.Count());
  Sort(NoticeCells, [](auto& a, auto& b) { return a->Priority < b->Priority; });
  Page.Set(0);
  // Called directly too, since the dots are new even when the page number was already 0 and may
  // announce no change.
  OnPageChanged();
  UINavigation::AllowCamera(false);
}

// All notices count as read, even if the player has only seen the first page. They are still in the settings. This is
// saved before the home screen is in front again, because that checks for news.
void NoticeWindowContext::OnHiding() { Preferences::SetText(ReadKey, NewestNotice()); }

// The camera stays locked if the Main window is still open beneath.
void NoticeWindowContext::OnDequeued() { UINavigation::AllowCamera(!UINavigation::ContainsWindow(WindowName::Main)); }

void NoticeWindowContext::OnPageChanged() {
  // The last page is taken from the dots, so they must be made before the page is set. With 3
  // notices it is 2: pages 0 and 1 have a next one, and page 2 confirms them all, unless the
  // player opened the window on request.
  int last = NavigationDotContexts.Count() - 1;
  LightPageDot(NavigationDotContexts, Page.Get());
  HasNextPage.Set(Page.Get() < last);
  if (Page.Get() == last && !IsOpenInSetting.Get()) IsAllConfirmedNotice.Set(true);
}

void NoticeWindowContext::PressNextButton() {
  if (Page.Get() + 1 < NoticeCells.Count()) Page.Set(Page.Get() + 1);
}
void NoticeWindowContext::PressCancelButton() { UINavigation::Pop(); }
