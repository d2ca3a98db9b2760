/*
 * Turns events on a piece of food into sounds whose volume, pitch and pan follow from that food.
 * Its size, combined with the volume and pitch of its behaviour settings, feeds the small helpers
 * that the play methods share. Collisions also depend on a timer and throws on a counter, both
 * kept per controller and not per food; the other play methods change no state.
 */
#include "modules/Rollmira/sounds/FoodAudioController.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::VezaraVeved;

namespace Rollmira {

void FoodAudioController::Fields(FieldVisitor& f) {
  f("minCollisionInterval", minCollisionInterval), f("cuttingVolumeModifier", cuttingVolumeModifier);
}

// The size is the diagonal of the bounds, so a box of 0.3 by 0.4 with no depth counts as 0.5. The
// thresholds here and in TrayAudioController are measured in it.
float FoodAudioController::SizeOf(const FoodInstance& food) {
  return food.GetCombinedLocalBounds().Size().Length();
}

// Pan is judged through the camera of the food's own layer. Food without a transform has no
// position to judge, so it gets a pan of 0.
float FoodAudioController::PanOf(const FoodInstance& food) {
  if (!food.transform) return 0;
  return VezaraVeved::GetPan(food.transform->Position(),
                             TheGame().cameraManager->GetCamera(food.transform->Layer()));
}

static const FoodBehaviourSettings& SettingsOf(const FoodInstance& food) {
  return FoodManager::BehaviourOf(food);
}
// The floor of 0.3 keeps tiny food audible: size 0.1 at volume 1 plays at 0.3, size 0.5 at 0.5.
static float LoudBySize(const FoodInstance& food) {
  return Clamp(FoodAudioController::SizeOf(food) * SettingsOf(food).volume, 0.3f, 1.f);
}
// Large food sounds lower.
static float PitchBySize(const FoodInstance& food) {
  // The pitch setting is an offset here: size 0.5 with a setting of 0.2 gives 0.7.
  return 1 - FoodAudioController::SizeOf(food) + SettingsOf(food).pitch;
}
static const FoodActions& Actions() { return TheGame().foodAudioHub->foodActionsEffects; }

void FoodAudioController::PlayCollisionEffect(const FoodInstance& food, float relativeVelocity, float delay) {
  double now = Time::UnscaledNow();
  if (relativeVelocity <= 0.05f) return;
  // A negative time means nothing has played yet, so the first hit passes. Times are in seconds
  // and the interval in milliseconds: at 500, a hit 0.4 s after the last is dropped and one after
  // 0.6 s plays. Dropped hits leave the timer alone.
  if (collisionTime_ >= 0 && (now - collisionTime_) * 1000 <= minCollisionInterval) return;
  const FoodBehaviourSettings& settings = SettingsOf(food);
  bool isCrisp = settings.foodConsistency == FoodConsistency::Normal ||
                 settings.foodConsistency == FoodConsistency::Hard;
  bool isSmall = isCrisp && SizeOf(food) <= 0.3f;
  const SoundEffect& effect =
      isSmall ? TheGame().foodAudioHub->foodCollideEffects.NormalSmall : settings.collisionEffect;
  float volume = SizeOf(food) * settings.volume * relativeVelocity;
  if (Ref<VezaraVeved> player = VezaraVeved::Instance())
    player->PlayEffectSetPan(effect, volume, PanOf(food), isSmall ? settings.pitch : PitchBySize(food),
                             delay);
  collisionTime_ = now;
}

void FoodAudioController::PlayCutEffects(const FoodInstance& food) const {
  FoodConsistency feel = SettingsOf(food).foodConsistency;
  bool isSquishy = feel == FoodConsistency::Squishy || feel == FoodConsistency::SuperSquishy ||
                   feel == FoodConsistency::Soft;
  // Layering wins over consistency, so layered food that is also soft still gets the layered cut.
  const SoundEffect& effect = food.blueprint->isLayered ? Actions().cutLayered
                              : isSquishy               ? Actions().cutSquishy
                                                        : Actions().cutDry;
  // The modifier divides, so raising it makes cuts quieter, down to the floor of 0.4. Size 0.65 at
  // volume 1 and modifier 1.3 gives 0.5.
  float volume = Clamp(SizeOf(food) * SettingsOf(food).volume / cuttingVolumeModifier, 0.4f, 1.f);
  Toolkit::AudioManager::PlayEffect(effect, PanOf(food), volume, PitchBySize(food));
}

void FoodAudioController::PlayFoodGrab(const FoodInstance& food) const {
  Toolkit::AudioManager::PlayEffect(Actions().foodPickedUp, PanOf(food), LoudBySize(food), PitchBySize(food));
}

void FoodAudioController::PlayFoodPutBackInFridge(const FoodInstance& food, const Vector3& position) const {
  const FridgeSounds& sounds = TheGame().restaurantAudioHub->fridge;
  float size = SizeOf(food);
  const SoundEffect& effect = size > 0.7f   ? sounds.fridgePutBackFoodLarge
                              : size > 0.4f ? sounds.fridgePutBackFoodMedium
                                            : sounds.fridgePutBackFoodSmall;
  Toolkit::AudioManager::PlayEffect(effect, position, LoudBySize(food));
}

void FoodAudioController::PlayFoodThrown(const FoodInstance& food) {
  // Throws in a row climb through pitches 1, 1.1 and 1.2, then start again at 1.
  float pitch = 1 + 0.1f * static_cast<float>(thrownIndex_);
  Toolkit::AudioManager::PlayEffect(Actions().foodThrown, PanOf(food), LoudBySize(food), pitch);
  thrownIndex_ = (thrownIndex_ + 1) % 3;
}

}  // namespace Rollmira
