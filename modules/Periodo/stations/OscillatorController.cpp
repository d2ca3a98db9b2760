/*
 * Turns the position of a slider into a voltage and lets the station's other parts show it. Each
 * frame the controller eases Voltage towards the slider, or towards zero once the microphone was
 * pressed, and hands it to the blots and to the blob's status. Lid, antenna, ball and magnet fetch
 * their value from the controller's instance themselves, so it has to exist while they run.
 */
#include "modules/Periodo/stations/OscillatorController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

void OscillatorController::Fields(FieldVisitor& f) {
  f("slider", slider), f("mic", mic), f("electricity", electricity), f("lightning", lightning);
  f("waveSound", waveSound), f("electricLoopSound", electricLoopSound);
}

void OscillatorController::OnCreate() {
  Station::OnCreate();
  AudioManager::PreLoad("electricSpark1");
  AudioManager::PreLoad("electricSpark2");
}
void OscillatorController::OnStart() {
  Station::OnStart();
  slider->OnOscillatorSlider.Add(this, &OscillatorController::OnOscillatorSlider);
  if (mic)
    mic->OnSTColliderButtonPress.Add(
        {this, [this](Toolkit::STColliderButton*, Toolkit::STTouch*) { OnOscillatorMic(); }});
}

// The finger has to go along with the flag: if still held, it would keep moving the handle in
// StationSlider::OnFrame, against the SetPercent calls in OnFrame.
void OscillatorController::OnOscillatorMic() {
  SliderActive = false;
  slider->Unactivate();
}

void OscillatorController::OnFrame() {
  if (!SliderActive) slider->SetPercent(Voltage);
  // Closes a tenth of the gap per frame, whatever the frame's length: released at 1, it goes to
  // 0.9, 0.81, 0.729.
  Voltage += ((SliderActive ? slider->Percent : 0) - Voltage) * 0.1f;
  for (OscillatorBlot* trace : OscillatorBlot::Instances()) trace->Percent = Voltage;
  BlobStatusData& status = bc->StatusData();
  status.Voltage = Voltage;
  // Charge builds at 0.8 a second but drains at 0.1, so a full rise takes at least 1.25 seconds
  // and a full fall at least 10.
  const float speed = status.EffectVoltage < Voltage ? 0.8f : 0.1f;
  status.EffectVoltage = MoveTowards(status.EffectVoltage, Voltage, speed * Time::DeltaTime());
  if (!bc->GotEvolutionForCondition(BlobEvoCondition::VOLTAGE)) bc->Face().Happy = Voltage > 0.2f;
  ShowEffect();
  Sound();
}

void OscillatorController::ShowEffect() {
  // While it lies about in pieces, there is nothing to spark.
  const bool isCharged =
      BlobController::Instance() && bc->StatusData().EffectVoltage > BlobStatusData::VoltageLimit;
  electricity->SetActive(isCharged && !bc->IsGas());
  lightning->SetActive(isCharged && bc->IsGas());
}

void OscillatorController::Sound() {
  const float level = slider->Percent;
  if (!waveSound->IsPlaying() && level >= 0.2f) {
    waveSound->Play();
    electricLoopSound->Play();
  }
  if (!waveSound->IsPlaying()) return;
  electricLoopSound->SetVolume(0.8f * level);
  waveSound->SetPitch(0.9f + 0.5f * level);
  if (level < 0.2f) {
    electricLoopSound->Stop();
    // Volume falls by 4 a second, so the fade from 0.4 takes about a tenth of a second. The floor
    // at zero below is what lets this test succeed on the next frame.
    if (waveSound->Volume() <= 0) waveSound->Stop();
    waveSound->SetVolume(std::max(0.0f, waveSound->Volume() - 4 * Time::DeltaTime()));
  } else {
    waveSound->SetVolume(0.4f);
  }
  sparkSoundTimer_ += Time::DeltaTime() * level * 3;
  if (sparkSoundTimer_ < 1) return;
  // A restart between -0.2 and 0.2 makes the sparks irregular: at full level the timer gains 3 a
  // second, so they come 0.27 to 0.4 seconds apart.
  sparkSoundTimer_ = RandomOf(0.2f);
  AudioManager::Play(Random::Range(0, 2) ? "electricSpark1" : "electricSpark2", Random::Range(0.9f, 1.1f));
}

// --- What shows the voltage

void OscillatorMicLid::OnFrame() {
  Get<Renderer>()->SetEnabled(OscillatorController::Instance()->SliderActive == Invert);
}

void OscillatorAntenna::OnStart() {
  orgPos_ = Owner().Position();
  orgRot_ = Owner().EulerAngles();
}
void OscillatorAntenna::OnLateFrame() {
  const float level = OscillatorController::Instance()->Strength(), tremble = RandomOf(1),
              side = Invert ? -1.0f : 1.0f;
  // Always counted from the resting pose, so the trembling can't add up to a drift. At full
  // strength the shift is 0.65 to 0.95 and the tilt 5.5 to 26.5 degrees, mirrored by Invert.
  Owner().SetPosition(orgPos_ + Vector3((0.8f + 0.15f * tremble) * level * side, 0));
  Owner().SetEulerAngles({orgRot_.x, orgRot_.y, orgRot_.z + (10.5f * tremble - 16) * level * side});
}

void OscillatorBall::OnFrame() {
  const float level = OscillatorController::Instance()->Strength();
  time_ += 0.3f * level;
  Owner().SetLocalScale(orgScale_ + 0.1f * level * std::sin(time_));
}

void OscillatorBlot::Fields(FieldVisitor& f) {
  f("Offset", Offset), f("Height", Height), f("StartColor", StartColor), f("EndColor", EndColor);
  f("Target", Target);
}

void OscillatorBlot::OnFrame() {
  Ref<LineRenderer> line = Get<LineRenderer>();
  // Invisible up to 0.2, then fades in until 0.4; a Percent of 0.3 gives half the alpha.
  const float shown = Clamp01((Percent - 0.2f) / 0.2f);
  line->SetEnabled(shown > 0);
  if (shown <= 0) return;
  line->Style().SetColors(StartColor.WithAlpha(shown * StartColor.a), EndColor.WithAlpha(shown * EndColor.a));
  const Vector3 from = Owner().Position(), to = Target->Position();
  const float length = Distance(from, to), halfWaves = std::max(8 * Percent + 2, 1.0f),
              step = length / halfWaves;
  const int count = CeilToInt(halfWaves) + 2;
  // Wraps after two steps, one crest and one trough, so the alternating signs below match up again
  // and the wave runs on without a jump.
  time_ = std::fmod(time_ + 0.2f * Offset, 2 * step);
  const float shift = std::fmod(Offset + time_, 2 * step);
  amp_ += (Random::Range(2.0f, 5.0f) * Percent * Height - amp_) * 0.4f;
  std::vector<Vector3> points;
  for (int i = 0; i <= count + 1; ++i) {
    const float way = Clamp(step * static_cast<float>(i) - shift, 0.0f, length);
    // The last factor is 0 at both ends and 1 in the middle, which pins the wave down at its ends;
    // a quarter of the way along it is 0.5.
    const float height = (i % 2 ? -amp_ : amp_) * (1 - std::abs(2 * (0.5f - way / length)));
    points.push_back(from + Vector3(std::max(0.0f, way - 0.2f), 0.92f * height));
    points.push_back(from + Vector3(way, height));
  }
  line->SetPositions(points);
}

void BlobMagnet::OnFrame() {
  const float level = OscillatorController::Instance()->Voltage;
  Ref<BlobController> blob = BlobController::Instance();
  if (level <= 0.2f || !blob) return;
  const Vector3 way = orgPos_ - blob->Position();
  // Pulls like a spring, harder with distance, and shakes sideways. With level 0.5 and way.x 3 the
  // force along x lies between 10 and 20.
  blob->ApplyForce({10 * level * (way.x + 2 * RandomOf(1) * level), 10 * level * way.y});
}

}  // namespace Periodo
