/*
 * Leads a plant through its change into another species, one FlowState after the other. Evolve
 * starts it, Tick moves it on by the time since Enter, and only the wait in SeedIdle has no end of
 * its own: it takes a tap through OnTouch. Whiteness, Nearness and PaintSeed are worked out from
 * the same state and time, so the picture can't drift from the flow. changePlant must be set
 * before the seed has fallen, because Tick calls it to get the new plant.
 */
#include "modules/Greenvat/flat/stations/EvolutionManager.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kZoomTime = 2.4f, kFlyTime = 1, kFallTime = 0.7f, kWaitAfterFall = 0.9f,
                       kScaleTime = 1.5f, kFadeTime = 1.2f, kSeedRadius = 0.55f;
static constexpr Color kSeed{1, 0.78f, 0.27f, 1}, kSprout{0.35f, 0.70f, 0.41f, 1};

void EvolutionManager::Evolve(CharacterPlant& plant, int32_t species) {
  // A second call during a change would swap the plant under the running flow, so it is ignored.
  if (IsEvolving()) return;
  // The plant is only pointed to and has to live until changePlant replaces it.
  plant_ = &plant;
  species_ = species;
  plant.StandStill();
  plant.reactor.React(ReactionEnum::EvolutionBuildup);
  plant.voice.PlayVoice(VoiceEffect::Powerup);
  Enter(FlowState::ZoomIn);
}

Vector2 EvolutionManager::Hovering() const {
  return plant_->position + Vector2(1.9f, 2.7f + 0.18f * std::sin(time_ * 2.4f));
}

void EvolutionManager::OnTouch(Vector2 at) {
  // A touch counts up to 1.21 from the middle of the seed, about twice its size, as it bobs and is
  // small for a finger.
  if (state_ != FlowState::SeedIdle || Distance(at, seed_) > kSeedRadius * 2.2f) return;
  from_ = seed_;
  sounds_.Play("Pop");
  particles_.Confetti(seed_, 14, 4, 0.8f);
  Enter(FlowState::SeedFlyingDown);
}

void EvolutionManager::Tick(float seconds) {
  if (!IsEvolving()) return;
  time_ += seconds;
  switch (state_) {
    case FlowState::None:
      break;
    case FlowState::ZoomIn:
      // The chance grows with time_, from no confetti at first to about 33 pieces a second at the
      // end of the zoom.
      if (Random::Value() < seconds * 14 * time_) particles_.Confetti(plant_->view.Middle(), 1, 2.5f, 0.8f);
      if (time_ < kZoomTime) break;
      from_ = seed_ = plant_->view.Mouth();
      sounds_.Play("Spit");
      plant_->view.Animate(ReactionEnum::Surprised);
      plant_->view.Push(5);
      Enter(FlowState::SeedFlyingIn);
      break;
    case FlowState::SeedFlyingIn: {
      const float way = EaseOut(Easing::kCubic, Clamp01(time_ / kFlyTime));
      // The aim bobs, so it is asked for in each frame. The added arch is 0 at both ends and
      // leaves start and arrival in place.
      seed_ = Lerp(from_, Hovering(), way) + Vector2(0, 1.1f * std::sin(way * kPi));
      plant_->view.lookAt = seed_;
      if (time_ > kFlyTime) Enter(FlowState::SeedIdle);
      break;
    }
    case FlowState::SeedIdle:
      seed_ = Hovering();
      plant_->view.lookAt = seed_;
      // One beat a second; PaintSeed reads the same beat_ to swell the seed along with the sound.
      if ((beat_ -= seconds) < 0) {
        beat_ = 1;
        sounds_.Play("Press", 1.3f, 0.5f);
        particles_.Confetti(seed_, 3, 1.6f, 0.7f);
      }
      break;
    case FlowState::SeedFlyingDown:
      seed_ = Lerp(from_, plant_->position + Vector2(0, 0.3f),
                   EaseIn(Easing::kQuadratic, Clamp01(time_ / kFallTime)));
      // True only in the frame that steps over kFallTime, so the landing is heard once though the
      // state goes on for another 0.9 seconds.
      if (time_ - seconds < kFallTime && time_ >= kFallTime) {
        sounds_.Play("LandSoft");
        particles_.Splash(seed_, 12, 2, kSeed);
      }
      if (time_ < kFallTime + kWaitAfterFall) break;
      // This comes 1.6 seconds after the tap, and the white has been full since 1.2, so the
      // exchange is hidden. From here plant_ is the new plant.
      plant_ = changePlant(species_);
      // Its proper size has to be kept before it is set to 0, since PlantScaling grows it back to
      // that.
      size_ = plant_->size;
      plant_->size = 0;
      plant_->view.scale = 0;
      sounds_.Play("New");
      particles_.Confetti(seed_, 46, 6, 1.4f);
      Enter(FlowState::PlantScaling);
      break;
    case FlowState::PlantScaling:
      // The back easing shoots a little past the full size and settles on it.
      plant_->size = size_ * EaseOut(Easing::kBack, Clamp01(time_ / kScaleTime));
      if (time_ > kScaleTime) {
        plant_->view.Animate(ReactionEnum::Hello);
        plant_->voice.PlayVoice(VoiceEffect::UniqueCall);
        Enter(FlowState::FadeOut);
      }
      break;
    case FlowState::FadeOut:
      if (time_ > kFadeTime) Enter(FlowState::None);
      break;
  }
}

float EvolutionManager::Whiteness() const {
  switch (state_) {
    case FlowState::SeedFlyingDown:
      // The white starts 0.3 seconds into the fall, before the seed lands at 0.7.
      return Clamp01((time_ - 0.3f) / kWaitAfterFall);
    case FlowState::PlantScaling:
      return 1;
    case FlowState::FadeOut:
      return 1 - Clamp01(time_ / kFadeTime);
    default:
      return 0;
  }
}

float EvolutionManager::Nearness() const {
  if (state_ == FlowState::ZoomIn) return SmoothStep(0, 1, time_ / kZoomTime);
  // Between the zoom and the fade it stays fully near, and without an evolution it is 0.
  return state_ == FlowState::FadeOut ? 1 - SmoothStep(0, 1, time_ / kFadeTime) : IsEvolving() ? 1.0f : 0.0f;
}

void EvolutionManager::PaintSeed(PlantPainter& painter) const {
  if (state_ != FlowState::SeedFlyingIn && state_ != FlowState::SeedIdle &&
      state_ != FlowState::SeedFlyingDown)
    return;
  // The swelling lasts for the first 0.4 seconds of a beat: with beat_ at 1 the seed is 1.13 times
  // its size, and from 0.6 down it is back to normal.
  const float pulse = state_ == FlowState::SeedIdle ? 1 + 0.13f * std::max(0.0f, beat_ - 0.6f) * 2.5f : 1;
  const float grown = state_ == FlowState::SeedFlyingIn ? Lerp(0.3f, 1, time_ / kFlyTime) : 1,
              radius = kSeedRadius * pulse * grown;
  const float turn = state_ == FlowState::SeedFlyingDown ? 0 : 14 * std::sin(time_ * 3);
  painter.Spot(seed_, {radius * 1.7f, radius * 1.7f}, kSeed.WithAlpha(0.25f));
  // The two leaves are painted before the ball, which covers their lower ends.
  painter.Blade(seed_ + Vector2(0, radius * 0.9f), 60 + turn, radius * 1.1f, radius * 0.5f, kSprout, 20);
  painter.Blade(seed_ + Vector2(0, radius * 0.9f), 122 + turn, radius * 0.9f, radius * 0.45f, kSprout, -20);
  painter.Ball(seed_, {radius * 0.8f, radius}, kSeed, turn);
  painter.Spot(seed_ + Vector2(-radius * 0.3f, radius * 0.4f), {radius * 0.14f, radius * 0.2f},
               {1, 1, 1, 0.8f});
}

}  // namespace Greenvat::Flat
