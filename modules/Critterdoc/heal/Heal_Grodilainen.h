/*
 * Holds the frog's moods and its end: one shared reference leads the cream to the frog, and the
 * cream's callbacks then drive both.
 */
#pragma once
// A spotted frog that is annoyed until somebody holds the cream.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Cream.h"

namespace Critterdoc {

class Heal_Grodilainen : public engine::Component {
 public:
  // Set in OnStart and cleared in OnDestroy; while it is empty, SetCallBacks does nothing.
  static inline engine::Ref<Heal_Grodilainen> grodilainen;
  static void SetCallBacks(FrogCream& Cream);  // of each new dab
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override { grodilainen = nullptr; }

 private:
  void GrabCream(bool newGrabbed);
  void FinishCream(float waitTime) { StartRoutine(FinishCreamIE(waitTime)); }
  void StartBlink(std::string startAnim);
  engine::Routine Idle(float waitTime);
  engine::Routine Blink(std::string startAnim);
  engine::Routine FinishCreamIE(float waitTime);
  engine::Ref<SpriteAnimsHelper> mouthAnim;
  engine::Ref<engine::Animation> stomachAnim, eyesAnim;
  engine::Ref<engine::AudioClip> croakFinal, croakSmall;
  // Blink reads this before each repeated clip to choose the open or the satisfied one.
  bool isGrabbed_ = false;
};

}  // namespace Critterdoc
