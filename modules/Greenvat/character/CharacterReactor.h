#pragma once
// First a plant looks at something, then it shows what it thinks of it. The latest request counts.
#include "modules/Greenvat/character/CharacterVoice.h"
#include "modules/Greenvat/view/PlantView.h"

namespace Greenvat {

class CharacterReactor {
 public:
  CharacterReactor(PlantView& view, CharacterVoice& voice) : view_(view), voice_(voice) {}
  void React(ReactionEnum reaction, float delay = 0);
  void LookAtThenReact(engine::Vector2 lookAt, ReactionEnum reaction, float delay, float lookTime);
  void LookAt(engine::Vector2 lookAt, float seconds);  // when there is nothing that it reacts to
  void StopReaction();
  bool IsReacting() const { return reaction_ != ReactionEnum::None || view_.IsAnimating(); }
  bool IsLooking() const { return lookTime_ > 0; }
  void Tick(float seconds);

 private:
  PlantView& view_;
  CharacterVoice& voice_;
  ReactionEnum reaction_ = ReactionEnum::None;  // that waits
  float delay_ = 0, lookTime_ = 0;
};

}  // namespace Greenvat
