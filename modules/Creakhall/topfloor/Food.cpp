/*
 * Sends food to the plates in a hop that LateTick plays, and remembers which pieces have gone. The
 * manager serves either the next piece or all that are left, both by way of Serve, and hasJumped_
 * keeps a piece from being served twice before ResetObjects.
 */
#include "modules/Creakhall/topfloor/Food.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

// --- A piece

void TopFloorFoodBase::JumpOffToPlate(TopFloorPlate& plate, bool animate) {
  Jump(plate, animate);
  plate.SetPlateObject(*this);
}

void TopFloorFoodBase::Jump(const TopFloorPlate& plate, bool animate) {
  // Set at take-off and not at landing, so that the next request picks another piece while this
  // one is in the air.
  hasJumped_ = true;
  from_ = Owner().Position();
  to_ = plate.Owner().Position() + Vector3(0, 0.5f, 0);
  jump_ = animate ? 0 : -1;
  if (!animate) {
    Owner().SetPosition(to_);
    Owner().SetRotation({});
    Owner().SetLocalScale(1);
  }
}

void TopFloorFoodBase::Reset() {
  eatingSequence.Reset();
  hasJumped_ = false;
  touch_ = nullptr;
  jump_ = -1;
  Owner().SetRotation({});
}

void TopFloorFoodBase::LateTick() {
  if (jump_ < 0) return;
  jump_ += Time::DeltaTime();
  // The way to the plate ends at 0.62 seconds, and the rest of the height curve is a bounce on the
  // spot. At 0.31 the piece is halfway there and turned by 180 degrees.
  const float share = Clamp01(jump_ / jumpOffHitGroundTime_);
  Owner().SetPosition(Lerp(from_, to_, share) + Vector3(0, jumpHeight_(jump_), 0));
  Owner().SetRotation(Quaternion::Euler(0, 0, 360 * (1 - share)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), {1, 1, 1}, share));
  if (jump_ > jumpHeight_.Duration()) jump_ = -1;
}

// --- All of them

void TopFloorFoodManager::SetActive(bool active) {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Owner().SetActive(active);
}

void TopFloorFoodManager::ResetObjects() {
  for (const Ref<TopFloorFoodBase>& piece : food) piece->Reset();
  SetActive(false);
}

void TopFloorFoodManager::Serve(size_t piece, bool animate) {
  food[piece]->Owner().SetActive(true);
  // There must be a plate for each piece, as at() throws for an index beyond the plates.
  food[piece]->JumpOffToPlate(*TopFloor::Here().plateManager->plates.at(piece), animate);
}

bool TopFloorFoodManager::PutRandomFoodOnPlate(Ref<TopFloorFoodBase>& jumpedOffFood) {
  const auto next =
      std::ranges::find_if(food, [](const Ref<TopFloorFoodBase>& piece) { return !piece->HasJumped(); });
  jumpedOffFood = next == food.end() ? nullptr : *next;
  if (!jumpedOffFood) return false;
  Serve(static_cast<size_t>(next - food.begin()), true);
  // Pieces go in list order, so more are left exactly when this isn't the last.
  return next + 1 != food.end();
}

void TopFloorFoodManager::PutFoodOnPlates(bool animateJumpOff) {
  for (size_t piece = 0; piece < food.size(); ++piece)
    if (!food[piece]->HasJumped()) Serve(piece, animateJumpOff);
}

}  // namespace Creakhall
