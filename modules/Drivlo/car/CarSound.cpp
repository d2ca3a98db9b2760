/*
 * Turns the values CarVisuals gathers from wheels and body into looping layers and single sounds.
 * Each frame OnFrame runs a gearbox that exists for the ear, then the skid, offroad and drag
 * loops, and last the bumps, impacts and scratches. Loops go through SoundLayer::Follow, which
 * maps one number to pitch and volume, and single sounds through PlayOneTime. CarVisuals clears
 * impacts and spring stress in its OnLateFrame, so they have to be read here in OnFrame.
 */
#include "modules/Drivlo/car/CarSound.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/car/CarVisuals.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

static float Share(float value, float min, float max) {
  // Equal limits would divide by zero, so they count as the lower end.
  return min == max ? 0 : Clamp01((value - min) / (max - min));
}

// --- One loop

void SoundLayer::Fields(FieldVisitor& f) {
  f("m_Audio", Audio), f("m_Silent", silent), f("m_Min", min), f("m_Max", max), f("m_MinPitch", minPitch),
      f("m_MaxPitch", maxPitch), f("m_MinVolume", minVolume), f("m_MaxVolume", maxVolume);
}

void SoundLayer::Follow(float value, float silentPitch) const {
  if (!Audio) return;
  // A silent of 0 or more opens a fade below min. With silent 0.02, min 1, minPitch 0.3 and
  // minVolume 0.3, a value of 0.51 is halfway: pitch 0.15 from a silentPitch of 0, and volume
  // 0.15. A negative silent skips this, and the loop keeps running at its lower end.
  if (silent >= 0 && value < silent) {
    if (Audio->IsPlaying()) Audio->Stop();
    return;
  }
  if (silent >= 0 && value < min) {
    const float swells = Share(value, silent, min);
    Audio->SetPitch(Lerp(silentPitch, minPitch, swells));
    Audio->SetVolume(minVolume * swells);
  } else {
    const float share = Share(value, min, max);
    Audio->SetPitch(Lerp(minPitch, maxPitch, share));
    Audio->SetVolume(Lerp(minVolume, maxVolume, share));
  }
  Audio->SetLoop(true);
  if (!Audio->IsPlaying()) Audio->Play();
}

// --- The car

void CarSound::Fields(FieldVisitor& f) {
  f("m_Engine", Engine), f("m_EngineExtra", EngineExtra), f("m_Transmission", Transmission),
      f("m_Velocity", Velocity), f("m_Skid", Skid), f("m_Offroad", Offroad), f("m_BodyDrag", BodyDrag),
      f("m_BodyDragOffroad", BodyDragOffroad);
  f("m_EngineIdleRPM", engineIdleRPM), f("m_EngineGearDownRPM", engineGearDownRPM),
      f("m_EngineGearUpRPM", engineGearUpRPM), f("m_EngineMaxRPM", engineMaxRPM), f("m_GearCount", gearCount);
  f("m_TransmissionRatio", transmissionRatio), f("m_EngineGearUpSpeed", engineGearUpSpeed),
      f("m_EngineGearDownSpeed", engineGearDownSpeed), f("m_CarVolume", carVolume),
      f("m_WheelSpinFactor", wheelSpinFactor);
  f("m_WheelBumpAudio", WheelBumpAudio), f("m_BodyScratchAudio", BodyScratchAudio),
      f("m_BodyImpactClipsSoft", BodyImpactClipsSoft), f("m_BodyImpactClipsHard", BodyImpactClipsHard);
  f("m_BumpMinForce", bumpMinForce), f("m_BumpMaxForce", bumpMaxForce), f("m_BumpMinVolume", bumpMinVolume),
      f("m_BumpMaxVolume", bumpMaxVolume);
  f("m_ImpactMin", impactMin), f("m_ImpactMid", impactMid), f("m_ImpactMax", impactMax),
      f("m_ScratchMin", scratchMin), f("m_ScratchRandom", scratchRandom),
      f("m_ScratchInterval", scratchInterval);
}

void CarSound::OnEnable() {
  m_CarVisuals = Get<CarVisuals>();
  // The top gear's formula in ChooseGear takes off a step for each gear above the second, so it
  // needs at least two.
  gearCount = std::max(gearCount, 2);
  m_engineDamp = engineGearUpSpeed;
}

void CarSound::OnFrame() {
  if (!m_CarVisuals) return;
  const float seconds = Time::DeltaTime();
  TurnEngine(seconds);
  FollowWheels(seconds);
  FollowBody();
  Bump();
  Impact();
  Scratch();
}

// --- Gears

float CarSound::ChooseGear() {
  // The sum of both front wheels, scaled down. At 20 radians a second each and a wheelSpinFactor
  // of 10, spin is 4.
  const float spin =
      (m_CarVisuals->wheels[0].angularVelocity + m_CarVisuals->wheels[1].angularVelocity) / wheelSpinFactor;
  // Degrees a second divided by 6 are turns a minute. A spin of 4 with a ratio of 13.6 gives about
  // 519.
  transmissionRPM = transmissionRatio * spin * kRadToDeg / 6;
  // Nearly standing counts as gear 0 and rolling back as -1. Both let the engine climb from idle
  // without shifting.
  if (std::abs(spin) < 1 || transmissionRPM < 0) {
    currentGear = std::abs(spin) < 1 ? 0 : -1;
    return std::abs(transmissionRPM) + engineIdleRPM;
  }
  // First gear lasts until the engine reaches engineGearUpRPM, and from there each further step is
  // one gear. The step is a divisor below, so engineGearUpRPM must lie above engineGearDownRPM.
  const float above = transmissionRPM - (engineGearUpRPM - engineIdleRPM),
              step = engineGearUpRPM - engineGearDownRPM;
  if (above < 0) {
    currentGear = 1;
    return transmissionRPM + engineIdleRPM;
  }
  // With the default values, a transmissionRPM of 7400 leaves 3000 above and a step of 2000. That
  // is third gear, 1000 into its range, so the engine turns at 4000.
  currentGear = static_cast<int>(above / step) + 2;
  if (currentGear > gearCount) {
    currentGear = gearCount;
    // The top gear has nothing to shift into, so the revs climb on instead of falling back. With
    // five gears, 9000 above gives 3000 + 9000 - 6000 = 6000.
    return engineGearDownRPM + above - step * static_cast<float>(gearCount - 2);
  }
  return engineGearDownRPM + Clamp(above - step * std::floor(above / step), 0.0f, step);
}

// It drops quickly into a lower gear, and works its way up in a higher one.
void CarSound::TurnEngine(float seconds) {
  const float wanted = Clamp(ChooseGear(), 10.0f, engineMaxRPM);
  // The rate changes only with the gear and then holds until the next shift.
  if (currentGear != m_lastGear)
    m_engineDamp = currentGear > m_lastGear ? engineGearUpSpeed : engineGearDownSpeed;
  m_lastGear = currentGear;
  // The clamp makes a long frame arrive at the wanted revs instead of shooting past them.
  engineRPM += (wanted - engineRPM) * Clamp01(m_engineDamp * seconds);
  // carVolume scales the value that is followed, so it moves the pitch along with the loudness.
  Engine.Follow(carVolume * engineRPM);
  EngineExtra.Follow(carVolume * engineRPM);
  Transmission.Follow(carVolume * std::abs(transmissionRPM));
  Velocity.Follow(carVolume * Get<Rigidbody3D>()->Velocity().Length());
}

// --- What it drives on

void CarSound::FollowWheels(float seconds) {
  float skids = 0, rolls = 0;
  int soft = 0;
  for (const WheelVisualData& wheel : m_CarVisuals->wheels) {
    if (wheel.skidValue >= 0) {
      skids += wheel.skidValue;
    } else {
      rolls -= wheel.skidValue;
      ++soft;
    }
  }
  // Skids may simply be summed, as CarVisuals gives each of the four wheels at most a quarter.
  // Rolling values are speeds, so they are averaged over the wheels on soft ground.
  if (soft > 1) rolls /= static_cast<float>(soft);
  skidValue += (skids - skidValue) * Clamp01(40 * seconds);
  offroadValue += (rolls - offroadValue) * Clamp01(20 * seconds);
  // Painted tyres are heard through the squish in CarTracks instead.
  if (Ref<CarTracks> tracks = Get<CarTracks>(); tracks && tracks->HasColoredTyres()) skidValue = 0;
  Skid.Follow(carVolume * skidValue);
  Offroad.Follow(carVolume * offroadValue);
}

void CarSound::FollowBody() {
  const float drag = carVolume * m_CarVisuals->localDragVelocity.Length();
  const bool isSoft = m_CarVisuals->localDragSoftSurface;
  // Without an offroad source this loop serves both kinds of ground. Handing in its own minPitch
  // lets it swell in volume alone.
  BodyDrag.Follow(isSoft && BodyDragOffroad.Audio ? 0 : drag, BodyDrag.minPitch);
  BodyDragOffroad.Follow(isSoft ? drag : 0, BodyDragOffroad.minPitch);
}

// --- Once

void CarSound::PlayOneTime(const Clip& clip, const Vector3& position, float volume, float pitch) {
  QVGameSettings::PlayAt(clip, Owner(), position, carVolume * volume, pitch);
}

void CarSound::Bump() {
  if (!WheelBumpAudio || bumpMinForce == bumpMaxForce) return;
  for (const WheelVisualData& wheel : m_CarVisuals->wheels) {
    const float share =
        std::min((wheel.suspensionStress - bumpMinForce) / (bumpMaxForce - bumpMinForce), 1.0f);
    // Only the upper half of the range is heard. With limits of 8000 and 18000 that means a stress
    // above 13000, which a wheel reaches by landing at more than 5.2. The volume then starts at
    // 0.4 rather than at bumpMinVolume.
    if (share > 0.5f)
      PlayOneTime(WheelBumpAudio, wheel.pivot->Position(), Lerp(bumpMinVolume, bumpMaxVolume, share));
  }
}

void CarSound::Impact() {
  constexpr float kMinPitch = 0.3f, kMaxPitch = 0.6f, kMinVolume = 0.7f, kMaxVolume = 1, kChance = 0.1f;
  const float speed = m_CarVisuals->localImpactVelocity.Length();
  if (speed <= impactMin) return;
  // Hard hits fall back on the soft clips when there are no hard ones.
  const std::vector<Clip>& clips =
      speed > impactMid && !BodyImpactClipsHard.empty() ? BodyImpactClipsHard : BodyImpactClipsSoft;
  if (clips.empty()) return;
  // Halfway between the limits, at a speed of 33, volume is 0.85 and pitch 0.45, each shifted by
  // up to 0.1 so that repeated hits differ.
  const float share = Share(speed, impactMin, impactMax);
  PlayOneTime(clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))],
              Owner().TransformPoint(m_CarVisuals->localImpactPosition),
              Lerp(kMinVolume, kMaxVolume, share) + Random::Range(-kChance, kChance),
              Lerp(kMinPitch, kMaxPitch, share) + Random::Range(-kChance, kChance));
}

void CarSound::Scratch() {
  // The chance is drawn anew in every frame while the body drags, so scratches come irregularly.
  // scratchInterval keeps two lucky draws from sounding on top of each other.
  if (!BodyScratchAudio || m_CarVisuals->localDragSoftSurface ||
      m_CarVisuals->localDragVelocity.Length() <= scratchMin || Random::Value() >= scratchRandom ||
      Time::Now() - m_lastScratchTime <= scratchInterval)
    return;
  m_lastScratchTime = Time::Now();
  PlayOneTime(BodyScratchAudio, Owner().TransformPoint(m_CarVisuals->localDragPosition),
              Random::Range(0.9f, 1.0f), Random::Range(0.7f, 1.1f));
}

}  // namespace Drivlo
