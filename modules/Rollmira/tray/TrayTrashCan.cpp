/*
 * Runs the tray's trash can, a plate that destroys the food that comes to rest on it. Each update
 * first decides from hovering, landing food and trash mode whether the lid is open, then poses lid
 * and bin, places the food, and destroys last what is neither held nor jumping. An impact starts
 * the throw and raises a count of eaten food, which drives the bits inside and sinks again with
 * time. SetupTrayPlate has to run before the updates, as they build their poses on the ones stored
 * there. A negative timer is one that is not running.
 */
#include "modules/Rollmira/tray/TrayTrashCan.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& TrayCurve(const char* name) { return (*Curves().tray)[name]; }

static constexpr int kMaxFoodCount = 15, kFoodCountPerBitLevel = 3;
// Seconds for one food to vanish from the count; a full can of 15 needs 75.
static constexpr float kDigestion = 5;

void TrayTrashCan::Fields(FieldVisitor& f) {
  TrayPlate::Fields(f);
  f("contents", contents), f("graphics", graphics), f("bin", bin), f("lid", lid), f("foodTarget", foodTarget);
  f("insidesPivot", insidesPivot), f("body", body),
      f("trashModeBackgroundRenderer", trashModeBackgroundRenderer);
}

TrayTrashCan::Pose TrayTrashCan::Pose::Of(const SceneObject& object) {
  return {object.LocalPosition(), object.LocalScale(), object.LocalRotation()};
}
void TrayTrashCan::Pose::Apply(SceneObject& object) const {
  object.SetLocalPosition(position);
  object.SetLocalScale(scale);
  object.SetLocalRotation(rotation);
}

void TrayTrashCan::SetupTrayPlate(int index) {
  TrayPlate::SetupTrayPlate(index);
  // The poses at rest. TickPose and TickThrow start from them in each frame, so the offsets of
  // their curves never add up over time.
  graphicsHome_ = Pose::Of(*graphics);
  binHome_ = Pose::Of(*bin);
  lidHome_ = Pose::Of(*lid);
  // Shifts the sway of the bin against that of the lid, so that they don't move in step.
  randomOffset_ = Random::Value();
  insidesHome_ = insidesPivot->LocalPosition();
  // The order of the children is the order in which the bits appear and pass on their colours. A
  // child without a renderer is left out and stays as it is.
  for (SceneObject* child : insidesPivot->Children()) {
    Ref<Renderer> renderer = child->Get<Renderer>();
    if (!renderer) continue;
    InsideBit bit;
    bit.renderer = renderer;
    bit.scale = child->LocalScale();
    insideBits_.push_back(bit);
    child->SetActive(false);
  }
  SetFace(FaceType::Sleeping);
}

void TrayTrashCan::Pressed(STTouch&) { TheGame().trayManager->ToggleTrashModeActive(); }

// The plate may be seen by another camera, so it is brought into the can's space first. Only x
// counts: less than 0.5 to either side is over it.
bool TrayTrashCan::IsOverPlate(const TrayPlate& plate) const {
  const TrayManager& tray = *TheGame().trayManager;
  Vector3 place =
      Utils::Reproject(tray.GetTrayCamera(plate.Owner().Layer()), *tray.trayCamera, plate.Owner().Position());
  return std::abs(place.x - Owner().Position().x) < 0.5f;
}

// A screen coordinate, not a tray one: the pixel of the point 0.6 units left of the can's middle.
float TrayTrashCan::LeftEnd() const {
  return TheGame().trayManager->trayCamera->WorldToScreen(Owner().Position() - Vector3(0.6f, 0, 0)).x;
}

float TrayTrashCan::GetAnimatedScaleFactor(const TrayFood& food) const {
  if (food.IsJumping()) return Clamp01(1 - (food.jump.time - 0.2f) / 0.3f);
  return Clamp01(1 - (static_cast<float>(Time::Now()) - food.trayPlateStartTime - 0.05f) / 0.15f);
}

void TrayTrashCan::AddTrayFood(TrayFood& food) {
  TrayPlate::AddTrayFood(food);
  // Starts the getting ready, which lasts until the throw set off by OnFoodImpactPlate has ended.
  prepareTime_ = 0;
  TheGame().trayManager->audioController->ThrowFoodIntoTrashCan(*food.foodInstance);
}

void TrayTrashCan::RemoveFood(const FoodInstance& food) {
  TrayPlate::RemoveFood(food);
  // Sets a longer delay than the 0.1 seconds of TickLid, which leaves a running timer alone.
  if (openTime_ > 0) closeLidTimer_ = 0.2f;
}

// --- Every frame

void TrayTrashCan::UpdateTrayPlate() {
  TickBackground();
  // Has to come before TickPose, which reads the times for opening and closing that are set here.
  TickLid();
  TickHovering();
  TickPose();
  UpdateFoodPositions();
  TickDigestion();
  DestroyLandedFood();
}

void TrayTrashCan::TickBackground() {
  bool isOn = TheGame().trayManager->IsTrashModeActive();
  // Below 0 when the mode is off, and the seconds since it began when on. TickLid and TickPose
  // test only the sign.
  trashModeTime_ = isOn ? std::max(trashModeTime_, 0.f) + Game::deltaTime : -1;
  alpha_ = MoveTowards(alpha_, isOn ? 1 : 0, Game::deltaTime / 0.3f);
  if (!trashModeBackgroundRenderer) return;
  // The background stays active after the mode has ended, until it has faded out in 0.3 seconds.
  trashModeBackgroundRenderer->Owner().SetActive(alpha_ > 0);
  PropertyBlock block;
  block.SetColor("_Color", {1, 1, 1, TrayCurve("trashCanAlphaForTrashModeBackgroundCurve").x(alpha_)});
  trashModeBackgroundRenderer->SetPropertyBlock(block);
}

void TrayTrashCan::TickLid() {
  TrayAudioController& audio = *TheGame().trayManager->audioController;
  if (IsHovered() || IsFoodLanding() || trashModeTime_ >= 0) {
    // A new reason to be open cancels a closing that was only waiting.
    closeLidTimer_ = -1;
    if (openTime_ < 0) {
      openTime_ = 0;
      closeTime_ = -1;
      SetFace(FaceType::Happy);
      audio.OpenTrashCan();
    }
  } else if (closeLidTimer_ < 0 && openTime_ > 0) {
    // The lid waits a moment, so food that leaves and returns at once doesn't make it clap.
    closeLidTimer_ = 0.1f;
  }
  if (closeLidTimer_ < 0) return;
  closeLidTimer_ -= Game::deltaTime;
  if (closeLidTimer_ > 0) return;
  closeLidTimer_ = openTime_ = -1;
  // The fall begins here, but the face stays happy until TickPose has played it to the end.
  closeTime_ = 0;
  audio.CloseTrashCan();
}

void TrayTrashCan::TickPose() {
  float seconds = Game::deltaTime, loop = HoveringLoopTime();
  const Toolkit::Vector3AnimationCurve& sway = TrayCurve("hoveringFoodRotationCurve");
  // In trash mode lid and bin sway at full strength by the game's time, while under held food they
  // follow its weight. Otherwise they ease back to rest.
  if (trashModeTime_ >= 0) {
    lidWobble_ = Quaternion::Euler(sway.Evaluate(4 * Game::time));
    binWobble_ = Quaternion::Euler(sway.Evaluate(randomOffset_ + 4 * Game::time));
  } else if (HoveringWeight() > 0) {
    lidWobble_ = Quaternion::Euler(sway.Evaluate(loop) * HoveringWeight());
    binWobble_ = Quaternion::Euler(sway.Evaluate(randomOffset_ + loop) * HoveringWeight());
  } else {
    lidWobble_ = Slerp(lidWobble_, {}, Clamp01(10 * seconds));
    binWobble_ = Slerp(binWobble_, {}, Clamp01(10 * seconds));
  }
  Pose lidPose = lidHome_, binPose = binHome_;
  lidPose.rotation = lidPose.rotation * lidWobble_;
  binPose.rotation = binPose.rotation * binWobble_;
  if (openTime_ >= 0) {
    openTime_ += seconds;
    // Offset and rotation are kept in members because a fall starts from wherever the lid had got
    // to, even halfway through opening.
    openOffset_ = TrayCurve("trashCanLidPopUpOffsetCurve").Evaluate(openTime_);
    openRotation_ = Quaternion::Euler(TrayCurve("trashCanLidPopUpRotationCurve").Evaluate(openTime_));
    lidPose.position += openOffset_;
    lidPose.rotation = lidPose.rotation * openRotation_;
  } else if (closeTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& fall = TrayCurve("trashCanLidFallDownCurve");
    closeTime_ += seconds;
    // The share of the opening that is left: at 0.25 a quarter of both the offset and the turn
    // remains.
    float left = fall.x(closeTime_);
    lidPose.position += openOffset_ * left;
    lidPose.rotation = lidPose.rotation * Slerp({}, openRotation_, left);
    if (closeTime_ > fall.Duration()) {
      closeTime_ = -1;
      SetFace(FaceType::Sleeping);
    }
  }
  // It makes itself ready, then jumps.
  float ready = 0;
  if (prepareTime_ >= 0) {
    prepareTime_ += seconds;
    ready = 1;
    // Full strength until the impact; then the curve fades the crouch out under the throw.
    if (throwTime_ >= 0) ready = TrayCurve("trashCanThrowFoodRemovePrepareFoodAnimationCurve").x(throwTime_);
  }
  if (ready > 0) {
    float time = TrayCurve("trashCanPrepareThrowFoodAnimationTimeCurve").x(prepareTime_);
    lidPose.position += TrayCurve("trashCanPrepareThrowFoodLidOffsetCurve").Evaluate(time) * ready;
    lidPose.rotation =
        lidPose.rotation *
        Quaternion::Euler(TrayCurve("trashCanPrepareThrowFoodLidRotationCurve").Evaluate(time) * ready);
    binPose.rotation =
        binPose.rotation *
        Quaternion::Euler(TrayCurve("trashCanPrepareThrowFoodBinRotationCurve").Evaluate(time) * ready);
    binPose.scale += TrayCurve("trashCanPrepareThrowFoodBinScaleCurve").Evaluate(time) * ready;
  }
  lidPose.Apply(*lid);
  binPose.Apply(*bin);
  // Comes after the crouch has been applied, since the end of the throw switches off prepareTime_
  // as well.
  TickThrow();
  faceHappy_ = Lerp(faceHappy_, face_ == FaceType::Happy ? 1 : 0, 15 * seconds);
  if (!body) return;
  // The two weights always share 100: a faceHappy_ of 0.25 gives 75 and 25.
  body->SetBlendShapeWeight(0, 100 * (1 - faceHappy_));
  body->SetBlendShapeWeight(1, 100 * faceHappy_);
}

void TrayTrashCan::TickThrow() {
  if (throwTime_ < 0) return;
  throwTime_ += Game::deltaTime;
  Pose pose = graphicsHome_;
  // In the last step the pose is applied without offsets, which puts the graphics back exactly
  // where they rest.
  if (throwTime_ > TrayCurve("trashCanThrowFoodScaleCurve").Duration()) {
    throwTime_ = prepareTime_ = -1;
  } else {
    pose.position += TrayCurve("trashCanThrowFoodOffsetCurve").Evaluate(throwTime_);
    pose.scale += TrayCurve("trashCanThrowFoodScaleCurve").Evaluate(throwTime_);
    pose.rotation =
        pose.rotation * Quaternion::Euler(TrayCurve("trashCanThrowFoodRotationCurve").Evaluate(throwTime_));
  }
  pose.Apply(*graphics);
}

void TrayTrashCan::SetFace(FaceType face) { face_ = face; }

// --- What it eats

void TrayTrashCan::OnFoodImpactPlate() {
  throwTime_ = 0;
  // The count stops at its maximum, and every impact gives the can the full time again before it
  // shrinks.
  foodCount_ = std::min(foodCount_ + 1, kMaxFoodCount);
  foodCountTimer_ = kDigestion;
  // Without food there is no colour to take, but the throw and the count have begun all the same.
  if (trayFoods.empty()) return;
  const FoodInstance& eaten = *trayFoods.front()->foodInstance;
  Color color = eaten.GetParticleColor();
  TheGame().foodManager->SpawnFoodParticlesAt(eaten, EffectType::TrashCanThrowFood, foodTarget->Position(),
                                              Quaternion::AngleAxis(-90, {1, 0, 0}), 8);
  // Goes from the last bit to the first, so each one reads its neighbour's target before that is
  // overwritten. The colours thus move on by one bit per food, and the new one enters at the
  // first.
  for (size_t i = insideBits_.size(); i-- > 0;) {
    InsideBit& bit = insideBits_[i];
    bit.bounceTime = 0;
    // Spreads the bounces over 0.1 seconds: of six bits, the one at index 3 waits 0.06. The max
    // avoids a division by zero when there is only one.
    bit.delay =
        0.1f * static_cast<float>(i) / static_cast<float>(std::max<size_t>(insideBits_.size() - 1, 1));
    bit.start = bit.color;
    bit.target = i > 0 ? insideBits_[i - 1].target : color;
  }
  ShowBits();
}

void TrayTrashCan::ShowBits() {
  // A count of 7 gives level 2 and shows the bits 0 to 2. The full 15 give level 5, so bits after
  // the sixth never show.
  int level = foodCount_ / kFoodCountPerBitLevel;
  for (size_t i = 0; i < insideBits_.size(); ++i) insideBits_[i].isShown = static_cast<int>(i) <= level;
}

void TrayTrashCan::TickDigestion() {
  if (foodCount_ > 0) {
    foodCountTimer_ -= Game::deltaTime;
    if (foodCountTimer_ <= 0) {
      ShowBits();
      foodCountTimer_ = kDigestion;
      --foodCount_;
    }
  }
  float level = static_cast<float>(foodCount_) / kMaxFoodCount;
  Vector3 place =
      insidesHome_ + Vector3(0, TrayCurve("trashCanInsideBitsOffsetDueToFoodAmountCurve").x(level), 0);
  // Follows the level softly, so one food more or less doesn't make the filling jump.
  insidesPivot->SetLocalPosition(Lerp(insidesPivot->LocalPosition(), place, 10 * Game::deltaTime));
  for (InsideBit& bit : insideBits_) bit.Tick();
}

void TrayTrashCan::InsideBit::Tick() {
  const Toolkit::Vector3AnimationCurve& bounce = TrayCurve("trashCanInsideBitsThrowFoodBounceScaleCurve");
  delay -= Game::deltaTime;
  // A bit that still waits for its turn keeps its size, colour and visibility as they were.
  if (delay > 0) return;
  shown = MoveTowards(shown, isShown ? 1 : 0, Game::deltaTime / 0.3f);
  SceneObject& object = renderer->Owner();
  object.SetActive(shown > 0);
  Vector3 size = scale * TrayCurve("trashCanInsideBitsAppearScaleCurve").x(shown);
  if (bounceTime >= 0) {
    bounceTime += Game::deltaTime;
    size += Scale(scale, bounce.Evaluate(bounceTime));
    color = Lerp(start, target, bounceTime / bounce.Duration());
    if (bounceTime > bounce.Duration()) bounceTime = -1;
  }
  object.SetLocalScale(size);
  PropertyBlock block;
  block.SetColor("_Color", color);
  renderer->SetPropertyBlock(block);
}

void TrayTrashCan::DestroyLandedFood() {
  // Works on a copy, since destroying a food may take it out of trayFoods during the loop.
  std::vector<Ref<TrayFood>> foods = trayFoods;
  for (const Ref<TrayFood>& food : foods)
    if (food && !food->dragger && !food->IsJumping())
      TheGame().foodManager->DestroyFoodInstance(food->foodInstance);
}

}  // namespace Rollmira
