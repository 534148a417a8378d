/*
 * Gives sources the standard library, fmt, glm, JSON and the engine's own types, so that they can
 * use these names without including them. The order of the engine's headers matters: a new one
 * goes below all that it uses and above those that use it. For example, sound_clip.h derives from
 * AssetHandle and so stands below asset_handle.h, while speaker.h holds a SoundClip and stands
 * below both. A change to a header listed here makes every source compile again. The header
 * file_element.h is not in the list, so sources that need it include it themselves.
 */
#pragma once

// The engine's common header. It is precompiled, and included before every source file.

#include <algorithm>
#include <any>
#include <array>
#include <atomic>
#include <bit>
#include <chrono>
#include <climits>
#include <cmath>
#include <condition_variable>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <future>
#include <limits>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <numbers>
#include <numeric>
#include <optional>
#include <set>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <thread>
#include <tuple>
#include <typeindex>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/quaternion.hpp>
#include <nlohmann/json.hpp>

// Compiled once, in engine/core/json.cpp, which halves the compile time of sources that use JSON.
extern template class nlohmann::basic_json<nlohmann::ordered_map>;
// ordered_json is the same type as the basic_json above, but that line covers only its own
// members. Helper classes such as this one, which writes JSON as text, need their own
// declarations. Each needs a matching explicit instantiation in one source, or linking fails.
extern template class nlohmann::detail::serializer<nlohmann::ordered_json>;
// The kind of input is part of the parser's type. This covers parsing from a std::string; a stream
// or another input is still compiled in the source that parses it.
extern template class nlohmann::detail::parser<nlohmann::ordered_json,
                                               nlohmann::detail::iterator_input_adapter<std::string::const_iterator>>;
// The parser takes its tokens from this lexer, so both lines must name the same input. Names in
// detail are internal to the library and may change when it is updated.
extern template class nlohmann::detail::lexer<nlohmann::ordered_json,
                                              nlohmann::detail::iterator_input_adapter<std::string::const_iterator>>;

// Each header builds on those before it.
#include "engine/core/ordered_map.h"
#include "engine/core/types.h"
#include "engine/core/enum.h"
#include "engine/core/held.h"
#include "engine/core/static.h"
#include "engine/core/ref.h"
#include "engine/core/log.h"
#include "engine/core/event.h"
#include "engine/core/date_time.h"
#include "engine/core/method.h"
#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/answer.h"
#include "engine/core/clock.h"
#include "engine/core/listener.h"
#include "engine/core/component.h"
#include "engine/core/component_kind.h"
#include "engine/core/program.h"
#include "engine/scene/transform.h"
#include "engine/core/scene_object.h"
#include "engine/assets/asset_handle.h"
#include "engine/binding/context.h"
#include "engine/binding/property.h"
#include "engine/binding/collection.h"
#include "engine/core/fields.h"
#include "engine/core/value_forms.h"
#include "engine/device/picture.h"
#include "engine/device/sound_clip.h"
#include "engine/scene/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/view/material.h"
#include "engine/view/timeline.h"
#include "engine/view/poser.h"
#include "engine/view/timeline_player.h"
#include "engine/assets/assets.h"
#include "engine/binding/context_holder.h"
#include "engine/binding/item_list.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/typed_line.h"
#include "engine/canvas/touchable.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/haptics.h"
#include "engine/device/mixer.h"
#include "engine/device/preferences.h"
#include "engine/device/speaker.h"
#include "engine/device/video_player.h"
#include "engine/device/web.h"
#include "engine/localization/localization.h"
#include "engine/view/animator.h"
#include "engine/view/feedback.h"
#include "engine/view/screen.h"
#include "engine/view/visual.h"
#include "engine/world/ground.h"
#include "engine/world/input.h"
#include "engine/world/touch_box.h"
#include "engine/canvas/image.h"
#include "engine/canvas/label.h"
#include "engine/canvas/play_script.h"
#include "engine/canvas/scroll.h"
#include "engine/view/particles.h"
#include "engine/view/skeleton.h"
#include "engine/view/solid.h"
#include "engine/world/pan_zoom.h"
#include "engine/world/tilemap.h"
#include "engine/world/walker.h"
