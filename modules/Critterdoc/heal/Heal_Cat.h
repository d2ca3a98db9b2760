/*
 * Wires the cat's tools to its face and voice. Callbacks that need time get a plain handler that
 * starts a routine, and the routine does the waiting; the two for the wound act at once.
 */
#pragma once
// Dirt, then a wound that burns when it is treated, then a plaster.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Cotton.h"
#include "modules/Critterdoc/tools/DragDropObject.h"
#include "modules/Critterdoc/tools/Drop.h"
#include "modules/Critterdoc/tools/FlaskNew.h"

namespace Critterdoc {

class Heal_Cat : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void FinishCotton(float waitTime) { StartRoutine(FinishCottonIEN(waitTime)); }
  void WoundFirstHit();
  bool FinishWound();
  void FinishFlask(float waitTime) { StartRoutine(FinishFlaskIEN(waitTime)); }
  // The wait time is not used: the patch is finished at once.
  void FinishPatch(float) { StartRoutine(FinishPatchIEN()); }
  engine::Routine FinishCottonIEN(float waitTime);
  engine::Routine FinishFlaskIEN(float waitTime);
  engine::Routine FinishPatchIEN();
  engine::Routine Blink();
  // Stopped by name before Happy starts, or its next clip would cut into that one.
  engine::Routine Angry();
  engine::Routine Happy();
  engine::Ref<Cotton> cottonPiece;
  engine::Ref<FlaskNew> flask;
  engine::Ref<Wound> wound;
  engine::Ref<DragDropObject> patch;
  engine::Ref<SpriteAnimsHelper> patchAnim, EyeAnim, WhiskersAnim;
  engine::Ref<engine::AudioClip> CarHorn;
  float carHornVolume = 1, carHornDelay = 0;
  Face face_;
};

}  // namespace Critterdoc
