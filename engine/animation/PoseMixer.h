#pragma once
// Mixes clips into the values that they animate, then writes each of these once. Both the clip player and the
// state machine pose with it.
//
// Clips come layer by layer from the top. A layer takes its weight of what those above left over; within a
// layer clips share by their weights.
#include <unordered_map>
#include <vector>

#include "engine/animation/AnimatedValue.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class AnimationClip;
struct ClipTrack;

// Things that clips switched on or off. Doing it runs hooks, so it waits until all poses are written.
struct PendingSwitch {
  AnimatedValue value;
  float on;
};
void Run(std::vector<PendingSwitch> switches);

class PoseMixer {
 public:
  explicit PoseMixer(SceneObject& root) : root_(&root) {}

  // Where a track of a clip writes to.
  struct Slot {
    int value = -1;  // none: the object or its value is missing
    int part = -1;   // all
  };
  // Remembers what stood in values that it meets for the first time: their rest.
  std::vector<Slot> Bind(const AnimationClip& clip);
  bool Complete(const std::vector<Slot>& slots) const;  // nothing is missing, and nothing was destroyed since

  // Limits a clip to objects. None: everything.
  struct Mask {
    struct Part {
      Watch object;
      bool below = true;  // everything under it, too
    };
    std::vector<Part> parts;
    bool Holds(const SceneObject& object) const;
  };
  void Restrict(std::vector<Slot>& slots, const Mask& mask) const;

  void Add(const AnimationClip& clip, const std::vector<Slot>& slots, float time, float weight);
  void NextLayer() { ++layer_; }
  enum class Missing : uint8_t {
    kLeave,  // values that no clip animates stay; where the lowest clips don't animate a value, it is at rest
             // there
    kRest,   // every value that was ever bound is written, at rest when nothing animates it
  };
  // Ends the mix.
  void Write(Missing missing, std::vector<PendingSwitch>& switches);

 private:
  static constexpr int kParts = AnimatedValue::kParts;
  struct Mixed {
    AnimatedValue value;
    Watch object;
    bool bound[kParts] = {};  // some clip animates this part
    float rest[kParts] = {};
    float start[kParts] = {};  // what a clip's missing parts are: the rest, of rotations in degrees
    Ref<Object> restReference;
    // What the clip that is being added says.
    int clip = 0;
    float now[kParts] = {};
    bool given[kParts] = {};
    const Ref<Asset>* frame = nullptr;
    // The mix of this layer, and of all layers above.
    bool mixing = false;
    int layer = 0;
    float layerSum[kParts], layerWeight[kParts], sum[kParts], used[kParts];
    float strength = 0;  // of the strongest clip, for values that can't be mixed
    const Ref<Asset>* strongest = nullptr;
  };
  int ValueFor(SceneObject& object, const AnimatedValue& value);
  void StartClip(int index);
  void MixClip(Mixed& m, float weight);
  static void CloseLayer(Mixed& m);
  void WriteValue(Mixed& m, Missing missing, std::vector<PendingSwitch>& switches);

  SceneObject* root_;
  std::vector<Mixed> values_;
  std::unordered_multimap<const Object*, int> byHost_;
  std::vector<const ClipTrack*> refused_;  // the log knows
  std::vector<int> touched_;               // by the clip that is being added
  std::vector<int> mixing_;                // by all clips of this mix
  int clip_ = 0;                           // how many clips were ever added
  int layer_ = 0;
  int lowest_ = 0;  // the lowest layer in which something plays
};

}  // namespace engine
