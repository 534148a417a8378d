/*
 * Turns the description of a home screen part into a live view-model and keeps its unlock state.
 * Create picks the class from the layout, and Initialize then reads the state once and listens for
 * later unlocks.
 */
#include "game/ui/windows/home/home_part_context.h"

#include "engine/scene/object_tree.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"

FIELDS(HomePartContext, IsUnlocked, OpenApp)

std::shared_ptr<HomePartContext> HomePartContext::Create(const HomePart& part) {
  auto layout = Assets::Get<Template>(part.Layout);
  auto type = layout ? layout.Data()->Root.ContextClass : nullptr;
  // A missing layout, a root without a class and a class of another kind all leave this null and
  // end in the same exception.
  auto context = type ? std::dynamic_pointer_cast<HomePartContext>(Context::Create(Classes::NameOf(*type))) : nullptr;
  if (!context) throw std::runtime_error(fmt::format("'{}' is no layout that names a HomePartContext", part.Layout));
  // Must be set before InitializeOnce, since Initialize reads the content from it.
  context->_part = &part;
  context->InitializeOnce();
  return context;
}

std::vector<std::shared_ptr<HomePartContext>> HomePartContext::All() {
  auto home = ContextOf<HomeWindowContext>();
  return home ? home->Parts.All() : std::vector<std::shared_ptr<HomePartContext>>();
}

void HomePartContext::Initialize() {
  InitializeAssetContext({WindowName::Home});
  IsUnlocked.Set(!_part->Content || GameLogic::Content().IsContentUnlocked(*_part->Content));
  Listen(GameLogic::Content().OnContentUnlocked, &HomePartContext::OnContentUnlocked);
}

void HomePartContext::OnContentUnlocked(ContentType content) {
  // A part without content returns here each time, as an empty optional equals no content type.
  if (content != _part->Content) return;
  IsUnlocked.Set(true);
  Refresh();
}

void HomePartContext::OpenApp(AppType app) { PhoneApp::OpenWithPhone(app); }
