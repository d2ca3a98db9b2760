#pragma once
// The clips of a toy's figures, made of motions that fit every figure: names, lengths and events as code
// wants them.
//
//   class: Moves
//   motions: [/motions/Idle.asset, /motions/Watch.asset, /motions/Walk.asset]
//   clips:
//   - passenger_idle = Idle
//   - passenger_idle_clock = Watch from 0.6 to 1.6
//   - passenger_exit = Walk laps 3 seconds 2.8 RightStep=playStepRight LeftStep=playStepLeft
//
// Without clips, each motion is one under its own name.
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "toolkit/bodies/motion/BodyPlan.h"
#include "toolkit/bodies/motion/Motion.h"

namespace Toolkit {

struct Move {
  std::string clip, motion;
  float from = 0, to = 1e9f;  // a part of the motion
  float seconds = 0;          // 0: as long as the motion says
  int laps = 1;
  std::vector<std::string> events;  // "RightStep=playStep": another name for an event; none leaves it out
  void Fields(engine::FieldVisitor& f) {
    f("clip", clip), f("motion", motion), f("from", from), f("to", to), f("seconds", seconds),
        f("laps", laps);
    f("events", events);
  }
  void ReadText(std::string_view text);
  std::string NameOf(const std::string& event) const;
};

// A clip, and how fast the figure must go for its feet to stand still.
struct MadeClip {
  engine::Ref<engine::AnimationClip> clip;
  float speed = 0;
};
MadeClip MakeClip(const BodyPlan& plan, const engine::MeshLists& mesh, const BodyMotion& motion,
                  const Manner& manner, const Move& move);

class Moves final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;

  static engine::Ref<Moves> Of(std::vector<engine::Ref<BodyMotion>> motions);  // each under its own name
  const std::vector<Move>& All() const { return m_Clips; }
  const Move* Find(std::string_view clip) const;  // null when there is none
  const BodyMotion* MotionOf(const Move& move) const;

 private:
  std::vector<engine::Ref<BodyMotion>> m_Motions;
  std::vector<Move> m_Clips;
};

}  // namespace Toolkit
