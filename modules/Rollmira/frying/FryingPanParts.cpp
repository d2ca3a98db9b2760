/*
 * Animates what lies in the pan: butter that melts, oil that swashes and dries up, and the bubbles
 * and steam above. Each Setup records the starting sizes or rates, and each Tick scales those
 * stored values, so changes don't pile up from frame to frame. Setup must therefore run first.
 * They share the pan's fire level, and the boiling bubbles also take their colour from the oil.
 */
#include "modules/Rollmira/frying/FryingPanParts.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/food/SceneFood.h"
#include "modules/Rollmira/frying/FryingPan.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/Condiment.h"

using namespace engine;

namespace Rollmira {

// The cast isn't checked, so master must be a FryingPan.
const FryingPan& FryingPanPart::Pan() const { return static_cast<const FryingPan&>(*master); }
float FryingPanPart::FireLevel() const { return Pan().FireLevel(); }

// From that colour to a darker one.
static MinMaxGradient Shades(const Color& color, float darkest) {
  // Multiplying by darkest may change the alpha too, so it is set back to 1.
  return {color.WithAlpha(1), (color * darkest).WithAlpha(1)};
}

// --- Butter

void FryingPanButter::Fields(FieldVisitor& f) {
  f("butterPhysics", butterPhysics), f("butterPivot", butterPivot), f("graphics", graphics),
      f("lifeTime", lifeTime), f("trail", trail);
}

void FryingPanButter::Setup() {
  graphicsScale_ = graphics->LocalScale();
  bodyScale_ = butterPhysics->Owner().LocalScale();
  height_ = butterPivot->LocalPosition().y;
  trailWidth_ = trail->Style().width;
  trailSeconds_ = trail->Seconds();
  Reset();
}

void FryingPanButter::Reset() {
  // Only butter that has melted away must be switched on again; a piece still there just gets its
  // full life back.
  if (left_ <= 0) {
    butterPhysics->SetSimulated(true);
    butterPhysics->Owner().SetActive(true);
    butterPivot->SetActive(true);
  }
  left_ = lifeTime;
}

void FryingPanButter::Tick() {
  if (left_ > 0 && !TheGame().stationManager->IsTransitioning() &&
      TheGame().stationManager->IsAt(StationType::HotPlate)) {
    // The fire sets how fast the life runs down: where the curve gives 2, the butter lasts half as
    // long as at 1.
    left_ -= Game::clampedDeltaTime * PanCurve("fryingPanFireStrengthToButterLifeTimeCurve").x(FireLevel());
    const Toolkit::Vector3AnimationCurve& size = PanCurve("fryingPanButterLifeTimeToScaleCurve");
    // The share goes from 1 to 0. The last step can take left_ below 0, hence the max.
    float share = std::max(left_, 0.f) / lifeTime, wide = size.x(share);
    graphics->SetLocalScale(Scale(graphicsScale_, {wide, size.y(share), wide}));
    // The body keeps at least a tenth of its scale, so its collider doesn't shrink to nothing
    // while it is still simulated.
    butterPhysics->Owner().SetLocalScale(bodyScale_ * std::max(wide, 0.1f));
    trail->Style().width = trailWidth_ * wide;
    trail->SetSeconds(trailSeconds_ * wide);
    if (left_ <= 0) {
      butterPhysics->SetSimulated(false);
      butterPhysics->Owner().SetActive(false);
      butterPivot->SetActive(false);
    }
  }
  // The flat physics body leads and the visible butter follows. Its place is taken relative to the
  // resting pan, its height stays as set up, and its 2D angle becomes a turn about local y with
  // the sign reversed.
  Vector3 inPan = Pan().WorldPivot().InverseTransformPoint(butterPhysics->Owner().Position());
  butterPivot->SetLocalPosition({inPan.x, height_, inPan.z});
  butterPivot->SetLocalEulerAngles({0, -butterPhysics->Rotation(), 0});
}

// --- Oil

void FryingPanOil::Fields(FieldVisitor& f) {
  f("fryingPanOilRenderer", fryingPanOilRenderer), f("oilStartColor", oilStartColor),
      f("oilToTarget", oilToTarget);
  f("oilDamp", oilDamp), f("fryingPanOilBubbleParticles", fryingPanOilBubbleParticles);
}

void FryingPanOil::Setup() {
  home_ = fryingPanOilRenderer->Owner().LocalPosition();
  scale_ = fryingPanOilRenderer->Owner().LocalScale();
  color_ = colorTarget_ = oilStartColor;
  bubblesRate_ = fryingPanOilBubbleParticles->emission.rateOverDistance;
}

// The lower side of the pan gets it; at the rim it bounces.
void FryingPanOil::Swash() {
  constexpr float kFarthest = 0.6f;
  Vector3 up = Pan().Graphics().Up(), home = Pan().HomeRotation() * Vector3(0, 1, 0);
  // Removing the part along home leaves only the sideways lean, which is then turned into the
  // pan's own axes.
  Vector3 lean = Pan().HomeRotation().Inverse() * (up - home * Dot(up, home));
  float tilt = Angle(up, home);
  // The oil reaches its farthest point at a tilt of 5; a tilt of 2.5 sends it to 0.3.
  Vector3 target = Vector3(lean.x, 0, lean.z).Normalized() * (std::min(tilt / 5, 1.f) * kFarthest);
  float seconds = Game::clampedSmoothDeltaTime;
  // A damped spring. The damping share is capped at 1, so a long frame can stop the oil but not
  // throw it back.
  speed_ = speed_ - speed_ * std::min(seconds * oilDamp, 1.f) + (target - offset_) * (seconds * oilToTarget);
  offset_ += speed_ * seconds;
  if (offset_.Length() <= kFarthest) return;
  offset_ = offset_.Normalized() * kFarthest;
  // Half the speed is kept and reversed, after the offset was put back on the edge.
  speed_ = speed_ * -0.5f;
}

void FryingPanOil::Tick() {
  Swash();
  SceneObject& oil = fryingPanOilRenderer->Owner();
  oil.SetLocalPosition(home_ + offset_ * 0.4f);
  float size = PanCurve("fryingPanLiquidToOilAmountCurve").x(amount_), long_ = 1 + 0.25f * offset_.Length();
  Vector3 scale = scale_ * size;
  if (pourTime_ >= 0) {
    const Toolkit::Vector3AnimationCurve& pour = PanCurve("fryingPanOilReactToPourScaleCurve");
    pourTime_ += Game::deltaTime;
    scale += Scale(scale_, {pour.x(pourTime_), pour.y(pourTime_), pour.x(pourTime_)});
    if (pourTime_ > pour.Duration()) pourTime_ = -1;
  }
  // The oil gets longer along x and narrower along z by the same factor, so its area stays the
  // same. At the farthest offset, 0.6, that factor is 1.15.
  oil.SetLocalScale({scale.x * long_, scale.y, scale.z / long_});
  color_ = Lerp(color_, colorTarget_, Game::deltaTime * 2);
  PropertyBlock block;
  block.SetColor("_Color", color_);
  fryingPanOilRenderer->SetPropertyBlock(block);
  fryingPanOilBubbleParticles->emission.rateOverDistance =
      Utils::Scaled(bubblesRate_, PanCurve("fryingPanFireToBubblesEmissionCurve").x(FireLevel()));
  fryingPanOilBubbleParticles->main.startColor = Shades(color_, 0.6f);
  if (pouring_ >= 0) {
    pouring_ -= Game::deltaTime;
    // The share rises from 0 to 1 as the 0.2 seconds run out; with 0.05 left it is 0.75. The last
    // step reaches the target exactly.
    amount_ = Lerp(amount_, amountTarget_, 1 - std::max(pouring_, 0.f) / 0.2f);
  } else {
    // Drying lowers the target together with the amount, so the next drop adds to what is left and
    // not to an older target.
    amount_ = amountTarget_ =
        Lerp(amount_, 0,
             Game::deltaTime * 0.1f * PanCurve("fryingPanFireToOilEvaporationFactorCurve").x(FireLevel()));
  }
  oil.SetActive(amount_ > 0.01f);
}

void FryingPanOil::IncreaseLiquidAmount(const Condiment& condiment) {
  pouring_ = 0.2f;
  // Each drop shifts the colour a quarter of the way to its own, so mixing is gradual.
  colorTarget_ = Lerp(colorTarget_, condiment.particles.color, 0.25f);
  // A drop adds 0.1 up to 2, so twenty in quick succession fill an empty pan.
  amountTarget_ = std::min(amountTarget_ + 0.1f, 2.f);
  // A bulge under way isn't restarted, or a steady stream would hold it at its beginning.
  if (pourTime_ < 0) pourTime_ = 0;
}

// --- Bubbles and steam

void FryingPanParticles::Fields(FieldVisitor& f) {
  f("fryingPanBubbleParticles", fryingPanBubbleParticles),
      f("fryingPanBoilingParticles", fryingPanBoilingParticles);
  f("fryingPanSteamParticles", fryingPanSteamParticles);
}

void FryingPanParticles::Setup() {
  boilingRate_ = fryingPanBoilingParticles->emission.rateOverTime;
  boilingLife_ = fryingPanBoilingParticles->main.startLifetime;
  steamRate_ = fryingPanSteamParticles->emission.rateOverTime;
}

void FryingPanParticles::EmitParticles(const Condiment& condiment, const Vector3& position) {
  // Place and colour must be set before Emit, which then releases one bubble for this drop.
  fryingPanBubbleParticles->Owner().SetPosition(position);
  fryingPanBubbleParticles->main.startColor = Shades(condiment.particles.color, 0.8f);
  fryingPanBubbleParticles->Emit(1);
}

void FryingPanParticles::Tick() {
  // Away from the stove the level counts as 0, whatever the knob says.
  float level = TheGame().stationManager->IsAt(StationType::HotPlate) ? FireLevel() : 0;
  float amount = PanCurve("fryingPanFireToBubblesEmissionCurve").x(level);
  fryingPanBoilingParticles->emission.rateOverTime = Utils::Scaled(boilingRate_, amount);
  fryingPanBoilingParticles->main.startLifetime =
      Utils::Scaled(boilingLife_, PanCurve("fryingPanFireToBubblesLifeTimeCurve").x(level));
  fryingPanBoilingParticles->main.startColor = Shades(Pan().oil.OilColor(), 0.5f);
  fryingPanSteamParticles->emission.rateOverTime = Utils::Scaled(steamRate_, amount);
}

}  // namespace Rollmira
