#pragma once
// The whole mix: voices into groups, groups into their parents, and all of it through the volume and a
// limiter. The game and the mixer's thread meet here. The mixer never waits: when the game is just passing
// something over, it plays on and takes it a block later. It neither allocates nor frees.
#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/audio/Limiter.h"
#include "engine/audio/Voice.h"

namespace engine {

class SoundMix {
 public:
  // --- The game's thread
  void Add(std::shared_ptr<Voice> voice);
  void Add(std::shared_ptr<Bus> bus);   // after its parent
  void Pass();                          // what the voices want; all of it is heard from the same sample on
  void Take();                          // how far they are
  int64_t Now() const { return now_; }  // samples mixed since start
  size_t Voices() const { return voices_.size(); }

  std::atomic<float> volume{1}, level{1};
  std::atomic<bool> held{false}, appPaused{false};  // either stops everything

  // --- The mixer's thread
  void Mix(float* out, int frames);  // left and right in turn

 private:
  struct Parts {
    std::vector<Voice*> voices;
    std::vector<Bus*> buses;  // parents first
  };
  void Renew();
  void Receive();
  void Send();
  void MixBlock(int count);

  std::vector<std::shared_ptr<Voice>> voices_;
  std::vector<std::shared_ptr<Bus>> buses_;
  std::vector<std::pair<int64_t, std::shared_ptr<void>>>
      leaving_;  // until the mixer knows those parts that lack them
  int64_t now_ = 0, partsMade_ = 0;
  bool changed_ = false;

  std::mutex passing_;
  Parts passedParts_;
  int64_t passedPartsNumber_ = 0, passedNow_ = 0, partsInUse_ = 0;

  Parts parts_;
  int64_t partsNumber_ = 0, mixed_ = 0;
  Voice::Workspace work_;
  MixBuffer master_;
  Limiter limiter_;
  float gain_ = 1;
  bool standing_ = false;
};

}  // namespace engine
