#pragma once
// A motion for every figure, written as text: it says what a body does, not how bones turn.
//
//   class: Motion
//   seconds: 1.9                             otherwise as long as its poses and leaps
//   loop: true
//   touch: mouth                             what hands go to: mouth, eyes, belly, sight, ahead, above
//   gait: walk step 0.95 ground 0.6          steps in leg lengths; how much of a lap a foot stands
//   leaps: [0.36 to 0.72 high 0.17]          in heights, with crouching and settling
//   poses:
//   - 0.3 right lift 142 smile 100           reached at 0.3 s, after a move of 0.32 s or as "in" says
//   - 1.6 in 0.35 rest                       takes all back
//   beats:
//   - right curl 34 times 3 from 0.2 to 1.4  swings to and fro; "late 0.2", "turns", "half"
//   events: [0.3 Greet]
//
// Channels.h has the words. content/README.md tells more.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "toolkit/bodies/motion/Channels.h"

namespace Toolkit {

struct ChannelValue {
  int channel = 0;
  float value = 0;
  void Fields(engine::FieldVisitor& f) { f("channel", channel), f("value", value); }
  bool operator==(const ChannelValue&) const = default;
};

struct MotionPose {
  float time = 0, move = -1;  // seconds that the move before it takes; below 0: as there is time
  bool rest = false;
  std::vector<ChannelValue> values;
  void Fields(engine::FieldVisitor& f) {
    f("time", time), f("move", move), f("rest", rest), f("values", values);
  }
  void ReadText(std::string_view text);
};

struct MotionBeat {
  std::vector<ChannelValue> values;  // how far it swings
  float times = 1, late = 0;
  float from = 0, to = 1e9f;  // seconds
  bool turns = false;         // left and right take turns
  bool half = false;          // bounces instead
  void Fields(engine::FieldVisitor& f) {
    f("values", values), f("times", times), f("late", late), f("from", from), f("to", to), f("turns", turns);
    f("half", half);
  }
  void ReadText(std::string_view text);
};

struct MotionLeap {
  float from = 0, to = 0, high = 0;
  void Fields(engine::FieldVisitor& f) { f("from", from), f("to", to), f("high", high); }
  void ReadText(std::string_view text);
};

struct MotionEvent {
  float time = 0;
  std::string call;
  void Fields(engine::FieldVisitor& f) { f("time", time), f("call", call); }
  void ReadText(std::string_view text);
};

struct MotionGait {
  enum class Kind : uint8_t { kNone, kWalk, kTrot, kRun, kGallop, kHop } kind = Kind::kNone;
  float step = 0.8f, ground = 0.6f, lift = 0.3f, bounce = 0.1f, sway = 0.1f, waddle = 5, twist = 5, arms = 25,
        nod = 3, roll = 1, hop = 0.35f, rock = 14;
  explicit operator bool() const { return kind != Kind::kNone; }
  void Fields(engine::FieldVisitor& f) {
    f("kind", kind), f("step", step), f("ground", ground), f("lift", lift), f("bounce", bounce),
        f("sway", sway);
    f("waddle", waddle), f("twist", twist), f("arms", arms), f("nod", nod), f("roll", roll), f("hop", hop);
    f("rock", rock);
  }
  void ReadText(std::string_view text);
};
inline std::span<const engine::EnumName> EnumNames(MotionGait::Kind) {
  static constexpr engine::EnumName names[] = {{"none", 0}, {"walk", 1},   {"trot", 2},
                                               {"run", 3},  {"gallop", 4}, {"hop", 5}};
  return names;
}

enum class TouchPlace : uint8_t { kMouth, kEyes, kBelly, kSight, kAhead, kAbove };
inline std::span<const engine::EnumName> EnumNames(TouchPlace) {
  static constexpr engine::EnumName names[] = {{"mouth", 0}, {"eyes", 1},  {"belly", 2},
                                               {"sight", 3}, {"ahead", 4}, {"above", 5}};
  return names;
}

class BodyMotion final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;

  struct Key {
    float time, value, move;
  };
  // Arms hang as the figure holds them.
  static constexpr float kOwn = -999;

  float Seconds() const { return seconds_; }
  bool Loops() const { return m_Loop; }
  TouchPlace Touches() const { return m_Touch; }
  const MotionGait& Gait() const { return m_Gait; }
  const std::vector<MotionBeat>& Beats() const { return m_Beats; }
  const std::vector<MotionLeap>& Leaps() const { return m_Leaps; }
  const std::vector<MotionEvent>& Events() const { return m_Events; }
  const std::vector<Key>& Keys(int channel) const { return keys_[channel]; }

 private:
  void AddKeys(const MotionPose& pose, float before);
  float m_Seconds = 0;
  bool m_Loop = false;
  TouchPlace m_Touch = TouchPlace::kMouth;
  MotionGait m_Gait;
  std::vector<MotionPose> m_Poses;
  std::vector<MotionBeat> m_Beats;
  std::vector<MotionLeap> m_Leaps;
  std::vector<MotionEvent> m_Events;
  float seconds_ = 0;
  std::array<std::vector<Key>, kChannels> keys_;
};

// What a figure adds to all that it does: "pace 0.8 quick 0.72 weight 1.35 lift 4".
struct Manner {
  float pace = 1, size = 1, quick = 1, loose = 1, draw = 1, weight = 1;
  bool hops = false;  // instead of walking: "hops"
  std::vector<ChannelValue> pose;
  void Fields(engine::FieldVisitor& f) {
    f("pace", pace), f("size", size), f("quick", quick), f("loose", loose), f("draw", draw),
        f("weight", weight);
    f("hops", hops), f("pose", pose);
  }
  void ReadText(std::string_view text);
  float Of(int channel) const;
  bool operator==(const Manner&) const = default;
};

}  // namespace Toolkit
