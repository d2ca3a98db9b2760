/*
 * Plays the room's opening and ending as clips on a rig and copies the rig's poses to the selector
 * and the plates. StartIntroRitual or StartEndRitual sets a state and starts a clip; LateTick
 * copies each frame until playing stops and then calls DoEnd, which hides the rig. Meanwhile the
 * clip calls back through the events class: a shape change starts shapeTime_, which LateTick turns
 * into the share that ShowMainObject draws, from shapeless at 0 to the chosen object at 1.
 */
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;

namespace Creakhall {

static constexpr const char *kOpening = "opening_sequence", *kEnding = "ending_sequence";

static TopFloorMagicObjectSelector& Selector() { return *TopFloor::Here().magicObjectSelector; }

void TopFloorEnterRoomRitual::Fields(FieldVisitor& f) {
  f("endRitualMagicObjectMaskTransform", endRitualMagicObjectMaskTransform), f("mainObject", mainObject);
  f("mainObjectRenderer", mainObjectRenderer), f("shapelessColor", shapelessColor), f("ring", ring);
  f("startingColor", startingColor), f("introDuration", introDuration), f("objectInfos", objectInfos);
  f("maskInfos", maskInfos), f("openingSequenceIntroAnimation", openingSequenceIntroAnimation);
  f("ringAppearCurve", ringAppearCurve);
}

void TopFloorEnterRoomRitual::Setup() {
  body_.SetUp(mainObjectRenderer);
  for (EnterRoomObjectInfo& info : objectInfos) {
    // A plate's info gets its target here, so the manager must have its plates by now. The others
    // are coloured like their option, and without a target CopyPoses passes them over.
    if (info.plateType != TopFloorPlateTarget::None)
      info.targetTransform = TopFloor::Here().plateManager->GetPlate(info.plateType)->hoveringRingPivot;
    else if (const auto* option = Selector().GetOption(info.magicObjectType))
      info.animatedTransform->GetBelow<Renderer>()->OwnMaterial().SetMainColor(option->color);
  }
  HideMagicObjectMask();
  ShowRig(false);
}

// --- Its three ways

void TopFloorEnterRoomRitual::StartIntroRitual() {
  TopFloor& room = TopFloor::Here();
  state_ = State::Opening;
  room.endOfSequenceManager->overlayLightingQuad->FadeFromAndToColor(
      startingColor, startingColor.WithAlpha(0), introDuration);
  ShowRig(true);
  ShowMainObject(0);
  openingSequenceIntroAnimation->Play(kOpening);
  openingSequenceIntroAnimation->Sample();
  room.travellersManager->OpeningSequence();
  room.plateManager->PlatesLifting(true);
  // Read once at the start, so completing an option midway does not bring up the ring.
  isFadingInRing_ = Selector().IsSelectedOptionCompleted();
}

// Jumps to the clip's last pose and copies it by hand, since no state is set here for LateTick to
// work on. The copy must be taken before Stop and DoEnd.
void TopFloorEnterRoomRitual::SkipIntroRitual() {
  ShowRig(true);
  openingSequenceIntroAnimation->Play(kOpening);
  openingSequenceIntroAnimation->State(kOpening)->SetNormalizedTime(1);
  openingSequenceIntroAnimation->Sample();
  CopyPoses();
  openingSequenceIntroAnimation->Stop();
  DoEnd(false);
}

void TopFloorEnterRoomRitual::StartEndRitual() {
  state_ = State::Ending;
  ShowRig(true);
  ShowMainObject(0);
  openingSequenceIntroAnimation->Play(kEnding);
  // LateTick waits for both clips, as it ends the ritual when nothing is playing.
  openingSequenceIntroAnimation->PlayQueued(kOpening);
  openingSequenceIntroAnimation->Sample();
  isFadingInRing_ = Selector().IsSelectedOptionCompleted();
}

void TopFloorEnterRoomRitual::DoEnd(bool animate) {
  // The state is cleared first but remembered: after the ending the travellers are reset, while
  // finishing the selector's intro and hiding the mask belong to the opening.
  const State ended = std::exchange(state_, State::None);
  ShowRig(false);
  shadow_.Drop();
  if (ended == State::Ending) return TopFloor::Here().travellersManager->Reset();
  Selector().FinishIntroRitual(animate);
  HideMagicObjectMask();
}

// --- Every frame

void TopFloorEnterRoomRitual::LateTick() {
  if (state_ == State::None) return;
  shadow_.Tick(*mainObject, {2.5f, 0.01f, 2.5f}, TopFloor::ShadowPlane());
  CopyPoses();
  // Below 0 the change is off. It takes half a second: at 0.25 the share is 0.5, and past 0.5 it
  // is clamped to 1 and drawn once more before the clock is switched off.
  if (shapeTime_ >= 0) {
    shapeTime_ += Time::DeltaTime();
    ShowMainObject(Clamp01(2 * shapeTime_));
    if (2 * shapeTime_ > 1) shapeTime_ = -1;
  }
  if (!openingSequenceIntroAnimation->IsPlaying()) DoEnd(true);
}

void TopFloorEnterRoomRitual::CopyPoses() {
  Selector().Owner().SetPosition(mainObject->Position());
  for (const EnterRoomObjectInfo& info : objectInfos) {
    if (!info.targetTransform) continue;
    info.targetTransform->SetPosition(info.animatedTransform->Position());
    info.targetTransform->SetRotation(info.animatedTransform->Rotation());
    info.targetTransform->SetLocalScale(info.animatedTransform->LocalScale());
    // The mask travels with this one plate, but does not take its scale.
    if (info.plateType != TopFloorPlateTarget::LeftTraveller) continue;
    endRitualMagicObjectMaskTransform->SetPosition(info.animatedTransform->Position());
    endRitualMagicObjectMaskTransform->SetRotation(info.animatedTransform->Rotation());
  }
}

// --- The main object

void TopFloorEnterRoomRitual::TransitionToSelectedMagicObject() { shapeTime_ = 0; }

void TopFloorEnterRoomRitual::ShowMainObject(float share) {
  // The chosen option is known by its address, so Current must refer into Options; a copy would
  // match none and leave the body without a shape. The others are set to 0, which clears an
  // earlier choice.
  const auto& option = Selector().Current();
  for (const auto& one : Selector().Options()) {
    body_.SetWeight(one.blendShape, &one == &option ? share : 0);
    body_.SetPattern(one.shaderShapeString, &one == &option ? share * one.shaderShapeColorTarget : 0);
  }
  body_.SetColor(Lerp(shapelessColor, option.color, share));
  mainObjectRenderer->Owner().SetLocalScale(Lerp(1, option.scaleFactor, share));
  const float ringSize = isFadingInRing_ && share > 0 ? ringAppearCurve(share) : 0;
  ring->SetActive(ringSize > 0.01f);
  ring->SetLocalScale(std::max(0.01f, ringSize));
  // Asked for in every frame of the change; the source is handed back in so that the next call can
  // go on with it.
  if (isFadingInRing_ && share > 0 && share < 1)
    ribbonSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::selectorShapeRibbonAppearLoop),
                                           ribbonSource_, mainObject->Position());
}

// --- The mask

const TopFloorEnterRoomRitual::MaskInfo& TopFloorEnterRoomRitual::GetMaskInfo(MagicObjectType type) const {
  // A type without an entry gets the first one, so the list needs at least one: at(0) throws on an
  // empty list.
  const auto found = std::ranges::find(maskInfos, type, &MaskInfo::magicObjectType);
  return found == maskInfos.end() ? maskInfos.at(0) : *found;
}

void TopFloorEnterRoomRitual::ShowMagicObjectMask() {
  const SceneObject& wanted = *GetMaskInfo(Selector().Current().Type()).maskConfiguration;
  SceneObject& shape = endRitualMagicObjectMaskTransform->Child(0);
  shape.SetLocalPosition(wanted.LocalPosition());
  shape.SetLocalRotation(wanted.LocalRotation());
  shape.SetLocalScale(wanted.LocalScale());
  endRitualMagicObjectMaskTransform->SetActive(true);
}

// --- What the clips say

using Events = TopFloorEnterRoomRitualAnimationEvents;

// 0 is the player's, 1 the right traveller's and 2 the left one's; -1 or 3 gives None instead of
// reading outside the array.
static TopFloorPlateTarget PlateOf(int number) {
  static constexpr TopFloorPlateTarget kPlates[] = {
      TopFloorPlateTarget::Player, TopFloorPlateTarget::RightTraveller, TopFloorPlateTarget::LeftTraveller};
  return number >= 0 && number < 3 ? kPlates[number] : TopFloorPlateTarget::None;
}

// Clips call these by name, so the strings must match the ones in the clips.
void Events::Fields(FieldVisitor& f) {
  f.Operation("MagicObjectShapeChange", this, &Events::MagicObjectShapeChange);
  f.Operation("TriggerAppearSound", this, &Events::TriggerAppearSound);
  f.Operation("PlateLanding", this, &Events::PlateLanding);
  f.Operation("PlateLifting", this, &Events::PlateLifting);
  f.Operation("AllPlatesLifting", this, &Events::AllPlatesLifting);
}

void Events::MagicObjectShapeChange() { TopFloor::Here().enterRoomRitual->TransitionToSelectedMagicObject(); }

void Events::TriggerAppearSound() {
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorAppearEffect));
}

void Events::PlateLanding(int plateNumber) {
  TopFloor::Here().plateManager->PlateLanded(PlateOf(plateNumber));
}

void Events::PlateLifting(int plateNumber) {
  TopFloor::Here().plateManager->PlateLifting(PlateOf(plateNumber), false);
}

void Events::AllPlatesLifting() { TopFloor::Here().plateManager->PlatesLifting(false); }

}  // namespace Creakhall
