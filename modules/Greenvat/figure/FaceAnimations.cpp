/*
 * Holds what eyes and mouths can do as tables of named states, and plays them. A FaceAnimation
 * keeps one loop and at most one short state on top of it: Play finds a state by name and puts it
 * in one of the two places, Tick lets time run and drops the short one when its time is up, and
 * WeightOf tells how strongly a shape shows now. Names have to match the ones that callers use, as
 * an unknown one is passed over silently.
 */
#include "modules/Greenvat/figure/FaceAnimations.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

// Seconds that a short state takes to come and again to go; one of less than 0.2 doesn't reach its
// full weight.
static constexpr float kBlend = 0.1f;

// --- What there is

static constexpr FaceShape kShut[]{{"EyeBlink"}}, kDouble[]{{"EyeBlink", 0.5f, 0.5f, 25}},
    kSleepy[]{{"EyeBlink", 0.55f, 0.1f, 2}}, kSquint[]{{"EyeBlink", 0.45f}}, kSad[]{{"EyeSadLoop"}},
    kAngry[]{{"EyeAngryLoop"}}, kHappy[]{{"EyeBlink", 0.4f}, {"EyeReactSurprised", 0.5f}},
    kSurprised[]{{"EyeReactSurprised"}}, kRight[]{{"EyeLookRight"}}, kLeft[]{{"EyeLookRight", -1}},
    kWoozy[]{{"EyeLookRight", 0, 1, 9}, {"EyeSadLoop"}};

// The first entry has to be a loop, as a new FaceAnimation starts with it. In the double blink the
// lids follow 0.5 + 0.5 sin(25 t): 25 times 0.5 seconds is about two full rounds, so they shut
// twice.
std::span<const FaceState> EyeAnimations() {
  // Static, because spans and players point into it long after the call.
  static constexpr FaceState states[]{
      {"Idle"},
      {"EyeBlink", 0.22f, kShut},
      {"EyeDoubleBlink", 0.5f, kDouble},
      {"EyeLongBlink", 0.9f, kShut},
      {"EyeSadLoop", 0, kSad},
      {"EyeAngryLoop", 0, kAngry},
      {"EyeSleepyLoop", 0, kSleepy},
      {"EyeSquintLoop", 0, kSquint},
      {"EyeReactSad", 1.3f, kSad},
      {"EyeReactAngry", 1.3f, kAngry},
      {"EyeReactionHappy", 1.1f, kHappy},
      {"EyeReactSurprised", 1, kSurprised},
      {"EyeLookRight", 1.2f, kRight},
      {"EyeLookLeft", 1.2f, kLeft},
      {"EyeReactWoozy", 2, kWoozy},
  };
  return states;
}

static constexpr FaceShape kSmile[]{{"MouthReactHappy", 0.55f}},
    kLaughs[]{{"MouthReactHappy", 0.9f, 0.4f, 19}}, kBeams[]{{"MouthReactHappy", 1.2f}},
    kDroops[]{{"MouthSadLoop"}}, kOpen[]{{"MouthReactSurprised"}}, kWide[]{{"MouthReactSurprised", 1.35f}},
    kSpits[]{{"MouthReactSurprised", 0.8f}}, kSays[]{{"MouthReactHappy", 0.5f, 0.5f, 23}},
    kTasty[]{{"MouthReactHappy", 0.8f}, {"MouthChewClosed", 0.5f, 0.5f, 17}},
    kPukes[]{{"MouthReactSurprised", 1.3f}, {"MouthSadLoop", 0.6f}},
    kAaa[]{{"MouthReactSurprised", 0.7f}, {"MouthReactHappy", 0.8f}}, kOoo[]{{"MouthReactSurprised", 0.9f}},
    kMmm[]{{"MouthChewClosed", 0.8f}, {"MouthReactHappy", 0.5f}},
    kDisgust[]{{"MouthSadLoop", 1.2f}, {"MouthChewClosed", 0.4f}},
    kScared[]{{"MouthSadLoop", 0.7f}, {"MouthReactSurprised", 0.4f}},
    kSays2[]{{"MouthReactSurprised", 0.5f, 0.5f, 16}},
    kSays3[]{{"MouthReactHappy", 0.4f, 0.4f, 12}, {"MouthReactSurprised", 0.3f, 0.3f, 31}},
    kSays4[]{{"MouthReactHappy", 0.35f, 0.35f, 28}}, kSays5[]{{"MouthChewClosed", 0.5f, 0.5f, 14}},
    kSays6[]{{"MouthReactSurprised", 0.7f, 0.3f, 9}, {"MouthReactHappy", 0.4f, 0.4f, 18}},
    kSings[]{{"MouthReactSurprised", 0.6f, 0.4f, 7}, {"MouthReactHappy", 0.5f, 0.3f, 5}},
    kGrunts[]{{"MouthReactSurprised", 0.6f}, {"MouthChewClosed", 0.3f}},
    kWow[]{{"MouthReactSurprised"}, {"MouthReactHappy", 0.6f}}, kChews[]{{"MouthChewClosed", 0.5f, 0.5f, 19}};

std::span<const FaceState> MouthAnimations() {
  static constexpr FaceState states[]{
      {"Idle"},
      {"MouthHappyLoop", 0, kSmile},
      {"MouthSadLoop", 0, kDroops},
      {"MouthAngryLoop", 0, kDroops},
      {"MouthChewClosed", 0, kChews},
      {"MouthReactHappy", 1.3f, kBeams},
      {"MouthReactSurprised", 1, kOpen},
      {"MouthReactSad", 1.3f, kDroops},
      {"MouthSpit", 0.45f, kSpits},
      {"MouthSayName", 0.9f, kSays},
      {"MouthReactTasty", 1.6f, kTasty},
      {"MouthReactPuke", 1.2f, kPukes},
      {"MouthReactNiceAaa", 1.1f, kAaa},
      {"MouthReactNiceOoo", 1.1f, kOoo},
      {"MouthReactNiceMmm", 1.1f, kMmm},
      {"MouthReactDislike", 1.3f, kDisgust},
      {"MouthReactSmallSmile", 1, kSmile},
      {"MouthReactBigSmile", 1.2f, kBeams},
      {"MouthReactYawn", 1.8f, kWide},
      {"MouthReactShocked", 1, kWide},
      {"MouthReactDisgust", 1.2f, kDisgust},
      {"MouthReactScared", 1.2f, kScared},
      {"MouthReactLaughter", 1.2f, kLaughs},
      {"MouthReactWow", 1.1f, kWow},
      {"MouthSayName01", 0.9f, kSays},
      {"MouthSayName02", 0.9f, kSays2},
      {"MouthSayName03", 0.9f, kSays3},
      {"MouthSayName04", 0.9f, kSays4},
      {"MouthSayName05", 0.9f, kSays5},
      {"MouthSayName06", 0.9f, kSays6},
      {"MouthSings", 1.5f, kSings},
      {"MouthGrunts", 0.5f, kGrunts},
  };
  return states;
}

// --- Playing

void FaceAnimation::Play(std::string_view state, float seconds) {
  const auto found = std::ranges::find(states_, state, &FaceState::name);
  // Asking for the present loop again changes nothing, so calling it in each frame doesn't restart
  // its swings or cut off a short state.
  if (found == states_.end() || (seconds <= 0 && &*found == loop_)) return;
  // A loop asked for with seconds is played as a short state, and the former loop comes back after
  // it.
  duration_ = seconds > 0 ? seconds : found->duration;
  (duration_ > 0 ? once_ : loop_) = &*found;
  if (duration_ <= 0) once_ = nullptr;
  time_ = 0;
}

void FaceAnimation::Tick(float seconds) {
  time_ += seconds;
  // The time runs on, so the loop continues from there at full weight, without a fade.
  if (once_ && time_ > duration_) once_ = nullptr;
}

float FaceAnimation::WeightOf(std::string_view shape) const {
  const FaceState& now = Current();
  // A blink of 0.22 seconds has half its weight at 0.05, all of it at 0.11 and a fifth at 0.2.
  const float fades = once_ ? Clamp01(std::min(time_, duration_ - time_) / kBlend) : 1;
  // The result isn't clamped: looking left is looking right with -1, and a wide mouth goes to
  // 1.35.
  for (const FaceShape& part : now.shapes)
    if (part.shape == shape) return fades * (part.weight + part.swings * std::sin(part.speed * time_));
  return 0;
}

}  // namespace Greenvat
