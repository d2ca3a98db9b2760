/*
 * Turns a slider position into heat through a chain of delays. Each frame the station writes the
 * slider's Percent to the flame's Gas and reads the flame's Heat, which the flame set from its
 * size. The station's own heat_ trails that value and drives sound, liquid, smoke, bubbles and the
 * blob's mood and Hotness.
 */
#include "modules/Periodo/stations/BurnerController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

static constexpr float DEAD_LIMIT = 0.15f;

// --- The flame

void BurnFlame::Fields(FieldVisitor& f) {
  f("MaxHeight", MaxHeight), f("rootNode", rootNode), f("midNode", midNode), f("topNode", topNode);
}

void BurnFlame::Light() {
  visible_ = true;
  scale_ = 0;
  Get<AudioSource>()->Play();
}

// Gas at or below DEAD_LIMIT counts as off: Heat falls to 0 at once, while scale_ still shrinks
// for the eye, twice as fast as it grows.
void BurnFlame::OnFrame() {
  const bool burns = Gas > DEAD_LIMIT;
  if (burns && !visible_) Light();
  if (!burns && std::exchange(visible_, false)) Get<AudioSource>()->Stop();
  Heat = burns ? scale_ : 0;
  scale_ = Lerp(scale_, burns ? Gas : 0, (burns ? 5 : 10) * Time::DeltaTime());
  Shape();
  Ref<AudioSource> sound = Get<AudioSource>();
  sound->SetVolume(0.5f * Clamp01(scale_));
  sound->SetPitch(1 + 0.5f * Clamp01(scale_));
}

// A small flame wobbles, a large one has a wide tip.
void BurnFlame::Shape() {
  // The root reaches full size early: scale_ 0.1 gives 0.1 to 0.2, and from about 0.32 on it is 1.
  const float body = std::min(scale_ * (scale_ + Random::Range(0.0f, 0.1f)) / 0.1f, 1.0f);
  rootNode->SetLocalScale(std::max(0.001f, EaseOut(Easing::kCircular, body)));
  Owner().SetLocalEulerAngles({0, 0, RandomOf(5) * (1 - std::min(scale_ / 0.75f, 1.0f))});
  // Root scale and tilt are already set here, so the heights written below are plain world heights
  // above the foot.
  const Vector3 foot = Owner().Position();
  const Vector3 mid = midNode->Position(), top = topNode->Position();
  midNode->SetPosition({mid.x, foot.y + scale_ * 0.6f * MaxHeight, mid.z});
  topNode->SetPosition({top.x, foot.y + (MaxHeight + RandomOf(0.1f)) * scale_, top.z});
  // Stays 1 up to scale_ 0.75 and reaches 1.4 at scale_ 1.
  const float wide = 1 + 4 * std::max(4 * (scale_ - 0.75f), 0.0f) * 0.1f;
  topNode->SetLocalScale({wide, 1, wide});
}

// --- The slider

void BurnSlider::Fields(FieldVisitor& f) {
  StationSlider::Fields(f);
  f("RotationParent", RotationParent), f("RotLimit", RotLimit);
}
void BurnSlider::OnStart() {
  // Read before the base class starts, so the angle is there for any UpdatePercent call.
  if (RotationParent) orgRotY_ = RotationParent->EulerAngles().y;
  StationSlider::OnStart();
}
void BurnSlider::UpdatePercent() {
  StationSlider::UpdatePercent();
  // With RotLimit 25, Percent 0 turns it by +25 degrees, 0.5 by none and 1 by -25.
  if (RotationParent) RotationParent->SetEulerAngles({0, orgRotY_ + (1 - 2 * Percent) * RotLimit, 0});
}

// --- The station

void BurnerController::Fields(FieldVisitor& f) {
  f("SmokeEmitter", SmokeEmitter), f("BubbleEmitter", BubbleEmitter), f("burnSlider", burnSlider);
}
void BurnerController::OnCreate() {
  Station::OnCreate();
  AudioManager::PreLoad("splash");
}
void BurnerController::OnStart() {
  Station::OnStart();
  AudioManager::PlayWithDelay("splash", 0.2f);
}

void BurnerController::Sound() {
  Ref<AudioSource> sound = Get<AudioSource>();
  // Lerp only creeps towards 0, so a small limit ends the sound.
  if (heat_ <= 0.001f) return sound->Stop();
  if (!sound->IsPlaying()) sound->Play();
  sound->SetVolume(0.5f * heat_);
  sound->SetPitch(0.9f + 0.2f * heat_);
}

void BurnerController::OnFrame() {
  Ref<BurnFlame> flame = BurnFlame::Instance();
  const float flameHeat = flame->Heat;
  flame->Gas = burnSlider->Percent;
  heat_ = Lerp(heat_, flameHeat, 0.5f * Time::DeltaTime());
  Sound();
  LiquidController::Instance()->Intencity = heat_;
  SmokeEmitter->main.startColor = bc->SmokeColor;
  // At heat_ 0 this gives 1.5, which the next line cuts to no smoke; at heat_ 1 it gives 15.5.
  const float smoke = 14 * (0.25f + EaseIn(Easing::kSine, heat_)) - 2;
  SmokeEmitter->emission.rateOverTime = smoke <= 2 ? 0 : smoke;
  BubbleEmitter->emission.rateOverTime = 100 * heat_;
  if (!bc->GotEvolutionForCondition(BlobEvoCondition::HEAT)) bc->Face().Happy = heat_ > 0.2f;
  float& hotness = bc->StatusData().Hotness;
  // At 20 a second, going from 0 to 100 takes at least five seconds.
  hotness = MoveTowards(hotness, 100 * heat_, 20 * Time::DeltaTime());
}

}  // namespace Periodo
