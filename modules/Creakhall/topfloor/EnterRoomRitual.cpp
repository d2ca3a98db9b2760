#include "modules/Creakhall/topfloor/EnterRoomRitual.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/Plates.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;

namespace Creakhall {

void TopFloorEnterRoomRitual::Fields(FieldVisitor& f) {
  f("startingColor", startingColor), f("introDuration", introDuration), f("arriveCurve", arriveCurve);
  f("leaveScaleCurve", leaveScaleCurve);
  f("leaveHeightCurve", leaveHeightCurve), f("ringsLandAt", ringsLandAt);
}

void TopFloorEnterRoomRitual::LiftRings() { TopFloor::Here().plateManager->PlatesLifting(); }

void TopFloorEnterRoomRitual::StartIntroRitual() {
  TopFloor& room = TopFloor::Here();
  state_ = State::Opening;
  time_ = 0;
  arrives_ = true;
  selectorPlace_ = room.magicObjectSelector->Owner().LocalPosition();
  room.endOfSequenceManager->overlayLightingQuad->FadeFromAndToColor(
      startingColor, startingColor.WithAlpha(0), introDuration);
  room.travellersManager->OpeningSequence();
  LiftRings();
  Arrive(0);
}

void TopFloorEnterRoomRitual::SkipIntroRitual() {
  selectorPlace_ = TopFloor::Here().magicObjectSelector->Owner().LocalPosition();
  TopFloor::Here().magicObjectSelector->FinishIntroRitual();
}

void TopFloorEnterRoomRitual::StartEndRitual() {
  state_ = State::Ending;
  time_ = 0;
  arrives_ = false;
  LiftRings();
}

void TopFloorEnterRoomRitual::LateTick() {
  if (state_ == State::None) return;
  time_ += Time::DeltaTime();
  if (!arrives_) return CarryAway(time_);
  Arrive(time_);
  if (time_ < arriveCurve.Duration()) return;
  if (std::exchange(state_, State::None) == State::Opening)
    TopFloor::Here().magicObjectSelector->FinishIntroRitual();
  else
    TopFloor::Here().travellersManager->Reset();
}

void TopFloorEnterRoomRitual::CarryAway(float t) {
  Ref<TopFloorMagicObject> puzzle = TopFloor::Here().magicObjectSelector->GetSelectedObject();
  puzzle->Owner().Parent()->SetLocalScale(leaveScaleCurve(t));
  puzzle->Owner().Parent()->SetLocalPosition({0, leaveHeightCurve(t), 0});
  if (t < leaveScaleCurve.Duration()) return;
  TopFloor::Here().magicObjectSelector->HideMagicObject();
  arrives_ = true;
  time_ = 0;
  Arrive(0);
}

void TopFloorEnterRoomRitual::Arrive(float t) {
  TopFloor& room = TopFloor::Here();
  if (t == 0) AudioManager::PlayEffect(Sound(&TopFloorAudioHub::selectorAppearEffect));
  room.magicObjectSelector->Owner().SetLocalPosition(selectorPlace_ + Vector3(0, arriveCurve(t), 0));
  for (size_t plate = 0; plate < ringsLandAt.size(); ++plate)
    if (t - Time::DeltaTime() < ringsLandAt[plate] && t >= ringsLandAt[plate])
      room.plateManager->PlateLanded(plate);
}

}  // namespace Creakhall
