/*
 * Turns waiting mixes into changes on the monster. ApplyMixResultOnMonster takes the front of
 * mixWaitList_, applies its result with animation, counts deeds, saves and shakes the room;
 * LoadMixOnMonster only restores the look. Random choices are seeded by the number of the mix, so
 * the same components in the same order draw the same numbers each time. lastAppliedMix_ links the
 * steps: it tells a repeated potion from a new one.
 */
#include "modules/Creakhall/laboratory/LabMixingController.h"

#include "engine/core/Log.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

static RandomSource SourceOf(const LabMix& mix) { return RandomSource(static_cast<uint64_t>(mix.Id())); }

LabMixLook LabMixingController::GetLook(const LabMix& mix) const {
  RandomSource random = SourceOf(mix);
  // Draws from the same fresh seed as ApplyResultOnMonster, but starts from an empty look instead
  // of the one the monster wears.
  return LabMixLook::Draw(GetLabMixResult(mix).renderingModification, random, {});
}

// The same potion again leaves it cold.
void LabMixingController::ApplyAnimationSetOnMonster(const LabMix& mix) {
  LabMixAnimationModification modification = GetLabMixResult(mix).animationModification;
  // Compares with the mix before this one, so it must run before ApplyMixResultOnMonster replaces
  // lastAppliedMix_.
  if (mix.Id() == lastAppliedMix_.Id())
    modification.reactionAnimation = LabMixAnimationModification::LabMonsterAnimationReactionEnum::Indiferent;
  RandomSource random = SourceOf(mix);
  Laboratory::Here().labMonster->monsterAnimator.SetAnimationModification(modification, random);
}

void LabMixingController::ApplyMixResultOnMonster() {
  if (mixWaitList_.empty()) return;
  lastAppliedMix_ = mixWaitList_.front();
  mixWaitList_.pop_front();
  Log::Info("[Laboratory] The monster was hit with " + lastAppliedMix_.ToString());
  Tracking::SendEvent("User Throwed Potion At Monster", {{"Location Name", Tracking::Location()},
                                                         {"Potion Ingredient", lastAppliedMix_.ToString()}});
  ApplyResultOnMonster(lastAppliedMix_, SourceOf(lastAppliedMix_), true);
  CountDeeds(lastAppliedMix_);
  // Comes after CountDeeds, so the transformation just counted is already in the character data.
  Laboratory::Here().Save();
  Shake();
}

void LabMixingController::LoadMixOnMonster(const LabMix& mix) {
  lastAppliedMix_ = mix;
  ApplyResultOnMonster(mix, SourceOf(mix), false);
}

void LabMixingController::ApplyMix(const LabFluidSpecialMixData& special) {
  mixWaitList_.push_front(special.ToMix());  // before what balloons have brought
  ApplyMixResultOnMonster();
}

void LabMixingController::ApplyDebug() {
  // No mix has this seed: the numbers of mixes run from 0 to 14005, five times 5 * 7^n. The draws
  // therefore differ from the usual ones for the same mix.
  ApplyResultOnMonster(lastAppliedMix_, RandomSource(static_cast<uint64_t>(-1)), true);
}

// The order of the draws is part of the look.
void LabMixingController::ApplyResultOnMonster(const LabMix& mix, RandomSource random, bool animate) {
  Laboratory& lab = Laboratory::Here();
  LabMonster& monster = *lab.labMonster;
  const LabMixResult result = GetLabMixResult(mix);
  const LabMixRenderModification& render = result.renderingModification;
  // The previous changes go first, or the new ones would pile up on them.
  monster.monsterTransformer.UndoModifications();
  if (render.materialModification) monster.monsterRenderer.skin.SetMaterial(*render.materialModification);
  monster.monsterRenderer.skin.SetLook(LabMixLook::Draw(render, random, monster.monsterRenderer.skin.Look()),
                                       !animate);
  // Without head shapes nothing is drawn here, so the fur then gets the number a shape would have
  // used.
  monster.monsterRenderer.SetBlendShape(render.headShapes.empty()
                                            ? LabHeadShape::Normal
                                            : render.headShapes[static_cast<size_t>(random.Range(
                                                  0, static_cast<int>(render.headShapes.size())))]);
  monster.monsterRenderer.SetArmBlendShapes(render.bigArms);
  monster.monsterAttachments.SetFurModification(result.attachmentsModification, random);
  monster.monsterTransformer.ApplyModification(result.transformModification, animate);
  if (!animate) return;
  // Read after SetLook, so that the light, the flash and the flask show the new color and not the
  // old one.
  const Color color = lab.colorSets->ColorSetToColors(monster.monsterRenderer.skin.Look().colorSet).colors[0];
  lab.labLightingController->AddLightingColor(color, LightingGroupEnum::ThrowingArea);
  lab.flash->Animate(Lerp(color, {1, 1, 1, 1}, 0.5f));
  lab.flaskReactionController->DoTransformEffectReaction(monster.monsterRenderer.GetBounds().center, color);
}

void LabMixingController::Shake() const {
  Laboratory& lab = Laboratory::Here();
  // With camera 0 the shake is halved, to 0.125, 7.5 and 0.075.
  const float much = lab.cameraController->GetCameraCurrentID() != 0 ? 1 : 0.5f;
  lab.throwingAreaController.Explode(1);
  lab.tableAreaController.Explode(0.25f);
  lab.mainFlask->Explode(0.5f);
  lab.cameraController->ScreenShake(0.25f * much, 15 * much, 0.15f * much);
}

// Some potions are worth a trophy.
void LabMixingController::CountDeeds(const LabMix& mix) const {
  using Deed = Achievements::AchievementsList;
  static constexpr int kLiquids = Pink | Yellow | Cyan, kSolids = Salt | Flower | Eye, kMany = 20;
  const size_t count = mix.Components().size();
  if (count == LabMix::kMostComponents && mix.BitMask() == Flower)
    Achievements::SetAchievementCompleted(Deed::grubwinTiny);
  // Needs at least one liquid and all three solids: Pink, Salt, Flower, Eye has the mask 57, which
  // holds 1 of the liquids and the full 56 of the solids.
  if (count > 3 && (mix.BitMask() & kLiquids) && (mix.BitMask() & kSolids) == kSolids)
    Achievements::SetAchievementCompleted(Deed::potionFive);
  // A reference, so the increment below changes the character data itself.
  int& transformations = ApplicationDataManager::Instance().GetCharacterData().GrubwinTransformations;
  if (transformations >= kMany)
    Achievements::SetAchievementCompleted(Deed::grubwinTwenty);
  else
    ++transformations;
}

}  // namespace Creakhall
