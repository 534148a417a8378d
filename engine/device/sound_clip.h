#pragma once

namespace engine {

struct SoundClipData;
struct SoundClip : AssetHandle<SoundClipData> {
  using AssetHandle::AssetHandle;
  double Seconds() const;
};

}  // namespace engine
