#include "modules/Creakhall/laboratory/Flask.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

void Flask::Fields(FieldVisitor& f) {
  LiquidContainer::Fields(f);
  f("opening", opening), f("openingRadius", openingRadius), f("swingPivot", swingPivot);
  f("liquidBall", liquidBall);
}

void Flask::Setup() {
  skin_.Setup(Owner());
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &Flask::OnTouch}, STTouchPriority::PLAYER);
}

// It rings, the fuller the lower.
void Flask::OnTouch(const Toolkit::TouchList& touches) {
  Toolkit::STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
      touches, Toolkit::STTouchState::Press, [this](const Toolkit::STTouch& t) {
        return Utils::DistanceToRay(swingPivot->Position(), t.ToRay()) < 1.1f;
      });
  if (!touch) return;
  touch->Used = true;
  Explode(1);
  AudioManager::PlayEffect(Sound(&LabAudioHub::mixFlaskTapped), touch, AudioManager::kOwnVolume,
                           1.3f - 0.6f * GetNormalizedLiquidLevel());
}

void Flask::MixItem(const LabMixItem& mixItem) {
  Laboratory& lab = Laboratory::Here();
  AudioManager::PlayEffect(mixItem.mixEffect, GetOpening());
  AudioManager::PlayEffect(Sound(&LabAudioHub::ingredientPutSmokeEffect), GetOpening());
  labMix.Add(mixItem.componentType);
  lab.mixPanel->AddIngredient(mixItem.componentType);
  lab.flaskReactionController->DoEffectReaction(mixItem.flaskEffectReaction, mixItem.color);
  if (labMix.Components().size() > 4) lab.flaskReactionController->DoOverfillEffectReaction(mixItem.color);
  lab.labLightingController->AddLightingColor(mixItem.color, LightingGroupEnum::Table);
  lab.labMonster->monsterLookAt.ItemAdded();
  SetCurrentMixResult();
}

void Flask::EmptyMix(bool downwards) {
  labMix.Clear();
  Laboratory::Here().mixPanel->EmptyAllIngredients(downwards);
}

void Flask::LoadLabMix(const LabMix& mix) {
  labMix = mix;
  if (mix.IsEmpty()) return;
  Fill(liquidCapacity * kShareOfItem * static_cast<float>(mix.Components().size()), GetColor());
  Laboratory::Here().mixPanel->SetLabMix(mix);
  SetCurrentMixResult();
}

void Flask::SetCurrentMixResult() { skin_.SetLook(Laboratory::Here().mixingController->GetLook(labMix)); }

void Flask::OnEmptied(float amount) {
  if (amount > 0) lastSuction_ = Time::Now();
}
bool Flask::CanBeFilled() const { return Time::Now() - lastSuction_ > 0.06; }

bool Flask::IsOverOpening(const Vector3& place, float margin) const {
  return place.y > GetOpening().y - 0.35f && Utils::XZDistance(place, GetOpening()) < openingRadius * margin;
}

Vector3 Flask::GetLiquidLevelPosition() const {
  return liquidBall->Owner().TransformPoint({0, 2 * shownLevel_ - 1, 0});
}

void Flask::Explode(float strength) { angle_.Push(strength * 90 * (Random::Value() > 0.5f ? 1.0f : -1.0f)); }

void Flask::Tick() {
  LiquidContainer::Tick();
  const float seconds = Time::DeltaTime();
  skin_.Tick(seconds);
  shownLevel_ = Lerp(shownLevel_, 0.84f * GetNormalizedLiquidLevel(), 10 * seconds);
  liquidBall->Show(shownLevel_);
  Swing(seconds);
}

// It stands on springs. The liquid stays level for longer.
void Flask::Swing(float seconds) {
  angle_.Tick(0, seconds, {160, 5});
  const float shake = isMixing_ ? Random::Range(-2.5f, 2.5f) : 0;
  swingPivot->SetLocalEulerAngles({0, 0, angle_.value + shake});
  const float wave = shownLevel_ > 0.01f ? 1.5f * std::sin(static_cast<float>(Time::Now()) * 2.2f) : 0;
  liquidBall->Owner().SetLocalEulerAngles({0, 0, wave - 1.8f * angle_.value - 3 * shake});
}

}  // namespace Creakhall
