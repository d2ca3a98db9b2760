/*
 * Runs the cycle of moods and publishes the blended light to all shaders. Each frame OnFrame moves
 * the clock, steps to a neighbouring mood when the current one runs out, and passes the pair with
 * its share to Blend. Two clocks run side by side: currentTime_ within the mood and totalTime_
 * over the whole day. Listeners hear of the next mood before it arrives.
 */
#include "modules/Wildmere/light/LightController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/light/Light.h"

using namespace engine;

namespace Wildmere {

// OnDestroy removes these from the global properties, so a name that Blend sets must be listed
// here, too.
static constexpr const char* kPublished[] = {"_AmbientColor",  "_AmbientPosition", "_KeyColor",
                                             "_KeyDirection",  "_FillColor",       "_FillDirection",
                                             "_ShadowStrength"};

void LightSet::Fields(FieldVisitor& f) {
  f("DayTime", DayTime), f("SkyTexture", SkyTexture), f("Duration", Duration);
  f("AmbientPosition", AmbientPosition), f("AmbientColor", AmbientColor),
      f("AmbientIntencity", AmbientIntencity), f("AmbientMinFill", AmbientMinFill);
  f("KeyDirection", KeyDirection), f("KeyColor", KeyColor), f("KeyIntencity", KeyIntencity);
  f("FillDirection", FillDirection), f("FillColor", FillColor), f("FillIntencity", FillIntencity);
  f("ShadowStrength", ShadowStrength), f("ShadowBias", ShadowBias), f("BloomThreshhold", BloomThreshhold),
      f("BloomIntensity", BloomIntensity);
}

void LightController::Fields(FieldVisitor& f) {
  f("LightCycle", LightCycle), f("KeyLight", KeyLight), f("FillLight", FillLight);
}

// Every visit comes at another time of day.
void LightController::OnStart() {
  currentLightSet_ = static_cast<size_t>(Random::Range(0, static_cast<int>(LightCycle.size())));
  // Current() depends on the mood chosen above, so the order matters. The cycle must not be empty.
  currentTime_ = Random::Range(0.0f, Current().Duration);
  float midnight = 0;
  // dayDuration_ grows in the loop's last step, so inside the body it is the start of mood i. With
  // durations of 60, 20 and 40 and Night as the third, midnight is 80 / 120; a start 5 seconds
  // into the second mood sets totalTime_ to 65.
  for (size_t i = 0; i < LightCycle.size(); dayDuration_ += LightCycle[i++]->Duration) {
    if (LightCycle[i]->DayTime == DayTime::Night) midnight = dayDuration_;
    if (i == currentLightSet_) totalTime_ = dayDuration_ + currentTime_;
  }
  MidNightTimeNormalized = midnight / dayDuration_;
}

void LightController::ScrollTime(float time) {
  // Both clocks move by the same amount to stay in step; the change of mood is left to the next
  // OnFrame.
  currentTime_ += time;
  totalTime_ += time;
}

void LightController::OnFrame() {
  constexpr float kTellsNext = 0.4f;
  currentTime_ += Time::DeltaTime();
  totalTime_ += Time::DeltaTime();
  NormalizedDayTime = std::fmod(totalTime_, dayDuration_) / dayDuration_;
  const size_t count = LightCycle.size();
  if (currentTime_ < 0) {
    // Adding count - 1 steps back without going below 0 in an unsigned number. The index moves
    // first here, as the time is counted from the end of the earlier mood: -2 with a duration of
    // 30 becomes 28.
    currentLightSet_ = (currentLightSet_ + count - 1) % count;
    currentTime_ += Current().Duration;
  } else if (currentTime_ >= Current().Duration) {
    // Going forward, the old mood's duration has to come off before the index moves.
    currentTime_ -= Current().Duration;
    currentLightSet_ = (currentLightSet_ + 1) % count;
  }
  const float before = std::exchange(NormalizedTime, currentTime_ / Current().Duration);
  // Fires when the share passes 0.4, at 24 seconds of a mood of 60. A new mood starts again near
  // 0, so the mark can be passed once more. A visit that begins beyond the mark fires in its first
  // frame, because NormalizedTime starts at 0.
  if (before < kTellsNext && NormalizedTime >= kTellsNext) OnLightChanged(Next().DayTime);
  Blend(Current(), Next(), NormalizedTime);
}

// The brightness goes into the last number, too.
static Vector4 Lit(const Color& color, float intensity) {
  return {color.r * intensity, color.g * intensity, color.b * intensity, intensity};
}
static Vector4 Towards(const Quaternion& a, const Quaternion& b, float share) {
  // The direction is the turned -z axis, taken from the same blend of rotations that turns the key
  // light.
  const Vector3 way = Slerp(a, b, share) * Vector3(0, 0, -1);
  return {way.x, way.y, way.z, 1};
}

// A share of 1 gives the same light as a share of 0 in the following pair, so the light doesn't
// jump when the mood changes.
void LightController::Blend(const LightSet& a, const LightSet& b, float share) {
  if (const Ref<TextureController>& textures = TextureController::Instance()) {
    CurrentSkyTexture = textures->GetSkyBoxTexture(a.SkyTexture);
    NextSkyTexture = textures->GetSkyBoxTexture(b.SkyTexture);
  }
  Progress = share;
  PropertyBlock& all = GlobalProperties();
  Vector4 ambient =
      Lit(Lerp(a.AmbientColor, b.AmbientColor, share), Lerp(a.AmbientIntencity, b.AmbientIntencity, share));
  // For the ambient light the last number is the least fill, in place of the intensity that Lit
  // put there.
  ambient.w = Lerp(a.AmbientMinFill, b.AmbientMinFill, share);
  all.SetVector("_AmbientColor", ambient);
  const Vector3 from = Lerp(a.AmbientPosition, b.AmbientPosition, share);
  all.SetVector("_AmbientPosition", Vector4(from.x, from.y, from.z, 1));

  KeyLight->color = Lerp(a.KeyColor, b.KeyColor, share);
  KeyLight->Owner().SetRotation(Slerp(a.KeyDirection, b.KeyDirection, share));
  KeyLight->shadowStrength = Lerp(a.ShadowStrength, b.ShadowStrength, share);
  KeyLight->shadowBias = Lerp(a.ShadowBias, b.ShadowBias, share);
  all.SetVector("_KeyColor", Lit(KeyLight->color, Lerp(a.KeyIntencity, b.KeyIntencity, share)));
  all.SetVector("_KeyDirection", Towards(a.KeyDirection, b.KeyDirection, share));
  // Shadow() gives 0 when the light's shadows are switched off, as ShadowFilter does on weak
  // devices. It reads the strength set above, so it has to come after it.
  all.SetFloat("_ShadowStrength", KeyLight->Shadow());

  FillLight->color = Lerp(a.FillColor, b.FillColor, share);
  all.SetVector("_FillColor", Lit(FillLight->color, Lerp(a.FillIntencity, b.FillIntencity, share)));
  all.SetVector("_FillDirection", Towards(a.FillDirection, b.FillDirection, share));
}

void LightController::OnDestroy() {
  for (const char* name : kPublished) GlobalProperties().Remove(PropertyOf(name));
}

}  // namespace Wildmere
