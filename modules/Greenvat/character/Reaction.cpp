/*
 * Describes reactions as plain functions of the reaction and its time in seconds: how long one
 * lasts, which face events it fires, and how the body is posed at a moment. No state is kept
 * between calls, so a caller can ask for any moment in any order. PoseOf() relies on DurationOf()
 * to fade a movement out in time, so the two must be changed together.
 */
#include "modules/Greenvat/character/Reaction.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

float DurationOf(ReactionEnum reaction) {
  switch (reaction) {
    case ReactionEnum::None:
      return 0;
    case ReactionEnum::EvolutionBuildup:
      return 2.4f;
    case ReactionEnum::Eat:
      return 0.9f;
    case ReactionEnum::Jump:
      return 0.7f;
    case ReactionEnum::Surprised:
      return 0.8f;
    case ReactionEnum::Idle:
      return 2.2f;
    case ReactionEnum::Yawn:
      return 1.8f;
    case ReactionEnum::Sing:
      return 2.6f;
    case ReactionEnum::Woozy:
      return 2;
    default:
      // A reaction without a case of its own lasts this long, and PoseOf() fades it out by the
      // same number.
      return 1.3f;
  }
}

std::span<const ClipEvent> EventsOf(ReactionEnum reaction) {
  // These are static because the returned span only points at them and must stay valid after the
  // return. Times are seconds from the start of the reaction and lie before its end: the last
  // event of kSing comes at 1.8 of 2.6 seconds.
  static constexpr ClipEvent kLike[]{{0, "EyeReactHappy"}, {0, "MouthReactHappy"}},
      kHello[]{{0, "EyeReactSurprised"}, {0.05f, "MouthReactBigSmile"}},
      kDislike[]{{0, "EyeReactAngry"}, {0, "MouthReactDislike"}},
      kBuildup[]{{0, "EyeReactSurprised"}, {0.2f, "MouthReactWow"}, {1.3f, "MouthReactScared"}},
      kEat[]{{0, "MouthChewClosed"}}, kTaste[]{{0, "MouthReactTasty"}, {0.3f, "EyeLookRight"}},
      kSeed[]{{0, "EyeReactionSad"}, {0, "MouthReactDisgust"}, {0.6f, "MouthSpit"}, {0.6f, "SeedSpit"}},
      kSurprised[]{{0, "EyeReactSurprised"}, {0, "MouthReactSurprised"}}, kRight[]{{0, "EyeLookRight"}},
      kLeft[]{{0, "EyeLookLeft"}}, kPuke[]{{0, "EyeReactionSad"}, {0.2f, "MouthReactPuke"}},
      kYummy[]{{0, "EyeReactHappy"}, {0, "MouthReactYummy"}},
      kIdle[]{{0, "EyeDoubleBlink"}, {0.4f, "MouthReactSmallSmile"}, {1.2f, "EyeLookLeft"}},
      kYawn[]{{0, "MouthReactYawn"}, {0.2f, "EyeLongBlink"}, {1.1f, "EyeLongBlink"}},
      kSing[]{
          {0, "MouthSayName"}, {0.9f, "MouthReactNiceAaa"}, {1.8f, "MouthReactNiceOoo"}, {0, "EyeLongBlink"}},
      kWoozy[]{{0, "EyeReactWoozy"}, {0, "MouthReactSad"}};
  switch (reaction) {
    case ReactionEnum::StationLike:
    case ReactionEnum::Jump:
      return kLike;
    case ReactionEnum::Hello:
    case ReactionEnum::HelloJump:
    case ReactionEnum::Tap:
      return kHello;
    case ReactionEnum::StationDislike:
    case ReactionEnum::Hate:
      return kDislike;
    case ReactionEnum::EvolutionBuildup:
      return kBuildup;
    case ReactionEnum::Eat:
      return kEat;
    case ReactionEnum::Taste:
      return kTaste;
    case ReactionEnum::SpawnSeed:
      return kSeed;
    case ReactionEnum::Surprised:
      return kSurprised;
    case ReactionEnum::LookRight:
      return kRight;
    case ReactionEnum::LookLeft:
      return kLeft;
    case ReactionEnum::Puke:
      return kPuke;
    case ReactionEnum::Yummy:
      return kYummy;
    case ReactionEnum::Idle:
    case ReactionEnum::IdleLoop:
      return kIdle;
    case ReactionEnum::Yawn:
      return kYawn;
    case ReactionEnum::Sing:
      return kSing;
    case ReactionEnum::Woozy:
      return kWoozy;
    default:
      // An empty span: the reaction moves the body but leaves the face alone.
      return {};
  }
}

// A hop in each period: down, up, and down again.
static void Hop(Pose& pose, float seconds, float period, float height) {
  // The share of the present hop, from 0 to 1. The first 0.18 is the crouch, the last 0.18 the
  // landing, and the 0.64 between them is spent in the air.
  const float t = std::fmod(seconds, period) / period;
  // Half a sine wave over the time in the air: at t = 0.5 it is sin(kPi / 2) = 1, the full height.
  // Outside that time the last factor holds the plant on the floor.
  pose.lift =
      height * std::max(0.0f, std::sin((t - 0.18f) / 0.64f * kPi)) * (t > 0.18f && t < 0.82f ? 1.0f : 0.0f);
  // Positive presses it down, negative stretches it. The crouch is deepest at t = 0.09 with 0.2,
  // the landing at t = 0.91 with 0.24.
  pose.squash = t < 0.18f   ? 0.2f * std::sin(t / 0.18f * kPi)
                : t > 0.82f ? 0.24f * std::sin((t - 0.82f) / 0.18f * kPi)
                            : -0.1f;
}

Pose PoseOf(ReactionEnum reaction, float t) {
  Pose pose;
  // Rises from 0 to 1 in the first sixth of a second and falls back in the last one, so movements
  // scaled by it begin and end at rest. For a Jump of 0.7 seconds, t = 0.1 gives 0.6, t = 0.35
  // gives 1, and t = 0.7 gives 0.
  const float in = Clamp01(t * 6), out = Clamp01((DurationOf(reaction) - t) * 6), there = std::min(in, out);
  switch (reaction) {
    case ReactionEnum::None:
      break;
    case ReactionEnum::Jump:
      pose.wave = there;
      // The period equals the duration of Jump, which makes it a single hop. If one changes, the
      // other must follow, or the hop is cut off in the air.
      Hop(pose, t, 0.7f, 0.7f);
      break;
    case ReactionEnum::StationLike:
    case ReactionEnum::Yummy:
      pose.wave = there;
      pose.tilt = 7 * there * std::sin(t * 15);
      // About three hops fit into the 1.3 seconds of these two.
      Hop(pose, t, 0.43f, 0.25f);
      break;
    case ReactionEnum::Hello:
    case ReactionEnum::HelloJump:
    case ReactionEnum::Tap:
      pose.wave = there * (0.6f + 0.4f * std::sin(t * 16));
      Hop(pose, t, 0.65f, 0.3f);
      break;
    case ReactionEnum::StationDislike:
    case ReactionEnum::Hate:
      pose.tilt = 11 * there * std::sin(t * 17);
      pose.squash = 0.08f * there;
      break;
    case ReactionEnum::Puke:
    case ReactionEnum::SpawnSeed:
      pose.tilt = -14 * there;
      pose.squash = there * (0.1f + 0.12f * std::sin(t * 19));
      break;
    case ReactionEnum::EvolutionBuildup:
      // Shakes harder and faster towards the end: the swing grows from 0.05 to about 0.24 in 2.4
      // seconds. It is not scaled by the fade, so it does not calm down before the end.
      pose.squash = (0.05f + 0.08f * t) * std::sin(t * (14 + 6 * t));
      pose.wave = 0.5f * Clamp01(t);
      break;
    case ReactionEnum::Eat:
      // Needs no fade: 21 * 0.9 is about three full waves, so it ends close to 0.
      pose.squash = 0.05f * std::sin(t * 21);
      break;
    case ReactionEnum::Taste:
      pose.tilt = 6 * there * std::sin(t * 4);
      pose.squash = 0.03f * std::sin(t * 14);
      break;
    case ReactionEnum::Surprised:
      pose.squash = -0.2f * there * std::exp(-t * 2);
      pose.wave = there;
      // A short start upwards, highest after a sixth of a second and over after a third.
      pose.lift = 0.2f * std::sin(Clamp01(t * 3) * kPi);
      break;
    case ReactionEnum::JumpBuildup:
      pose.squash = 0.22f * there;
      break;
    case ReactionEnum::LookRight:
    case ReactionEnum::LookLeft:
      pose.tilt = (reaction == ReactionEnum::LookRight ? -6.0f : 6.0f) * there;
      break;
    case ReactionEnum::Idle:
    case ReactionEnum::IdleLoop:
      pose.tilt = 7 * there * std::sin(t * 5.7f);
      pose.squash = 0.04f * there * std::sin(t * 11.4f);
      break;
    case ReactionEnum::Yawn:
      // One long stretch; 1.8 is the duration of Yawn and has to stay equal to it.
      pose.squash = -0.13f * std::sin(Clamp01(t / 1.8f) * kPi);
      pose.wave = 0.8f * there;
      break;
    case ReactionEnum::Sing:
      pose.tilt = 5 * there * std::sin(t * 4.8f);
      pose.squash = 0.05f * std::sin(t * 9.6f);
      break;
    case ReactionEnum::Woozy:
      pose.tilt = 9 * there * std::sin(t * 6);
      pose.squash = 0.05f * there;
      break;
  }
  return pose;
}

}  // namespace Greenvat
