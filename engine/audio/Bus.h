#pragma once
// Where the voices of a group meet. It runs their sum through the group's effects and passes it up.
#include <memory>
#include <vector>

#include "engine/audio/BusEffect.h"
#include "engine/audio/MixBuffer.h"

namespace engine {

class Bus {
 public:
  explicit Bus(std::shared_ptr<Bus> parent)
      : parent(std::move(parent)), depth(this->parent ? this->parent->depth + 1 : 0) {}

  const std::shared_ptr<Bus> parent;  // none: the whole mix
  const int depth;
  std::vector<std::unique_ptr<BusEffect>> effects;  // complete before the first voice comes

  // --- The mixer's thread
  void Begin(int count);                    // parents first
  float Pitch() const { return pitch_; }    // the same for the whole block
  MixBuffer& Join();                        // to add a voice to
  void Pass(MixBuffer& master, int count);  // children first

 private:
  MixBuffer sound_;
  float pitch_ = 1;
  int awake_ = 0;  // samples until the last echo is over
};

}  // namespace engine
