#include "game/devtools/overlay/debug_overlay.h"

#include "game/app/release_settings.h"
#include "game/app/start/initializer.h"
#include "game/devtools/overlay/debug_options.h"

FIELDS(DebugOverlayContext, IsOpen, IsGameReady, LastError, Panel, Toggle)
FIELDS(DebugOverlay)

void DebugOverlayContext::Initialize() {
  auto& options = DebugOptions::Current();
  Panel = OptionsPanelContext::Of(options, {{"ItemType", OptionOffer::OfEnum<ItemType>()},
                                            {"StoryType", OptionOffer::OfEnum<DataTable::StoryType>()},
                                            {"GameSpeed", {.Range = vec2(0.1f, 10)}}});
  Listen(options.OnPropertyChanged, [this](const std::string& name) { Panel->Refresh(name); });
  Listen(Log::OnWritten, [this](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) LastError.Set(Label::Plain(text));
  });
}

void DebugOverlayContext::Toggle() {
  if (IsOpen.Get()) LastError.Set("");
  IsOpen.Set(!IsOpen.Get());
}

void DebugOverlay::Install() {
  if (ReleaseSettings::TargetServer() != TargetServer::LIVE) Instance();
}

void DebugOverlay::OnAwake() {
  _context = Make<DebugOverlayContext>();
  Assets::Get<Template>("debug_overlay").Spawn(&Object(), [this](SceneObject& overlay) {
    overlay.Get<ContextHolder>()->Set(_context);
  });
}

void DebugOverlay::Frame() {
  _context->IsGameReady.Set(Initializer::HasInstance() && Initializer::Instance()->IsInitialized);
  if (Input::WentDown("F1")) _context->Toggle();
}
