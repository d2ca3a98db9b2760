#pragma once
// One effect of a group, driven by one live parameter.
#include <atomic>
#include <memory>

#include "engine/audio/MixBuffer.h"

namespace engine {

enum class AudioEffect : uint8_t;

class BusEffect {
 public:
  static std::unique_ptr<BusEffect> Make(AudioEffect kind, float value);
  virtual ~BusEffect() = default;

  // Written by the game, heard from the next block on.
  std::atomic<float> value;

  virtual float Pitch() const { return 1; }  // of all voices below the group
  virtual void Process(MixBuffer& /*sound*/, int /*count*/) {}
  virtual void Clear() {}  // forgets what it has heard

 protected:
  explicit BusEffect(float value) : value(value) {}
};

}  // namespace engine
