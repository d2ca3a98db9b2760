/*
 * Compares how full three small tubes are to find the mixed colour, and lets the big tube's colour
 * and level follow it. Each frame leads to one of two routines: the tap starts ClearAnimation,
 * which sets everything back, and a colour pair that suits the blob's shape starts Boom, which
 * ends in a change of scene. The flags clearing_ and exploding_ keep the two apart, and exploding_
 * is never reset.
 */
#include "modules/Periodo/stations/MixerController.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/Music.h"

using namespace engine;

namespace Periodo {

void MixerController::Fields(FieldVisitor& f) {
  f("RedTestTube", RedTestTube), f("BlueTestTube", BlueTestTube), f("YellowTestTube", YellowTestTube);
  f("NoneColor", NoneColor), f("RedBlue", RedBlue), f("RedYellow", RedYellow), f("BlueYellow", BlueYellow);
  f("PourSystems", PourSystems), f("PrePreExplotionSystems", PrePreExplotionSystems);
  f("PreExplotionSystems", PreExplotionSystems), f("ExplotionSystems", ExplotionSystems);
  f("WaterCollider", WaterCollider), f("BlobMagnet", BlobMagnet), f("Lid", Lid),
      f("BigTubeBody", BigTubeBody);
  f("tap", tap);
}

void MixerController::OnCreate() {
  Station::OnCreate();
  for (const char* sound : {"explosion", "emptyTube", "pullTubeTap"}) AudioManager::PreLoad(sound);
}

void MixerController::OnStart() {
  Station::OnStart();
  tap->OnMixerTap.Add(this, &MixerController::OnMixerTap);
  for (const Ref<ParticleSystem>& stream : PourSystems) stream->hit.Add(this, &MixerController::OnPourHit);
  StartRoutine(Intro());
}

// Tubes and tap take no touches for the first half second. Each hop runs as the tube's own
// routine, so a tube starts 0.2 seconds after the one before without waiting for its end.
Routine MixerController::Intro() {
  co_await Seconds(0.5f);
  for (MixerTestTube* tube : {&*RedTestTube, &*BlueTestTube, &*YellowTestTube}) tube->Activate();
  tap->Activate();
  co_await Seconds(0.5f);
  for (MixerTestTube* tube : {&*RedTestTube, &*BlueTestTube, &*YellowTestTube}) {
    tube->StartRoutine(tube->IntroAnimation());
    co_await Seconds(0.2f);
  }
}

// A tube counts as poured when another one holds more.
MixerController::Mix MixerController::Mixed() const {
  // At least one tube equals the fullest, so at most two flags are true and the order of the pairs
  // doesn't matter. Fills of 0.6, 0.8 and 1 give RedBlue; three equal fills give NoneColor, even
  // when all are half empty.
  const float fullest = std::max({RedTestTube->Fill, BlueTestTube->Fill, YellowTestTube->Fill});
  const bool red = RedTestTube->Fill < fullest, blue = BlueTestTube->Fill < fullest,
             yellow = YellowTestTube->Fill < fullest;
  const BlobShapeType shape = bc->MainDescription->ShapeType;
  if (red && blue) return {RedBlue, shape == BlobShapeType::BLOB};
  if (red && yellow) return {RedYellow, shape == BlobShapeType::GAS};
  if (blue && yellow) return {BlueYellow, shape == BlobShapeType::MESH};
  if (red) return {RedTestTube->color};
  if (blue) return {BlueTestTube->color};
  if (yellow) return {YellowTestTube->color};
  return {NoneColor};
}

void MixerController::OnFrame() {
  // ClearAnimation sets the fills itself, and the Lerp below would work against it.
  if (clearing_) return;
  const Mix mix = Mixed();
  if (mix.explodes) Explode();
  Ref<MixerBigTestTube> bigTube = MixerBigTestTube::Instance();
  // The first colour after a start or a clearing is taken at once; later ones blend in slowly.
  if (colorNotSet_ && !(mix.color == NoneColor)) {
    bigTube->color = mix.color;
    colorNotSet_ = false;
  } else {
    bigTube->color = Lerp(bigTube->color, mix.color, 0.5f * Time::DeltaTime());
  }
  const float left = RedTestTube->Fill + BlueTestTube->Fill + YellowTestTube->Fill;
  // The level is the share poured out of all three: fills of 0.6, 0.8 and 1 leave 2.4, so it heads
  // for 0.2.
  bigTube->Fill = Lerp(bigTube->Fill, 1 - left / 3, 5 * Time::DeltaTime());
}

void MixerController::OnPourHit(const ParticleHit& hit) {
  if (hit.collider == WaterCollider.Get()) MixerBigTestTube::Instance()->PushWater();
}

// --- The tap empties the big tube and fills the others again

void MixerController::OnMixerTap() {
  if (clearing_ || exploding_) return;
  // Set before the routine starts, so OnFrame stops mixing and a second press does nothing.
  clearing_ = true;
  tap->Open();
  AudioManager::Play("pullTubeTap");
  StartRoutine(ClearAnimation());
  for (MixerTestTube* tube : MixerTestTube::Instances())
    if (tube->Draging) tube->Drop();
}

Routine MixerController::ClearAnimation() {
  Ref<MixerBigTestTube> bigTube = MixerBigTestTube::Instance();
  const std::vector<MixerTestTube*> tubes{&*RedTestTube, &*BlueTestTube, &*YellowTestTube};
  const std::vector<float> fills{tubes[0]->Fill, tubes[1]->Fill, tubes[2]->Fill};
  // A full tube takes 1.2 seconds to empty, and a nearly empty one still half a second.
  const float before = bigTube->Fill, duration = std::max(1.2f * before, 0.5f);
  if (before > 0) AudioManager::Play("emptyTube");
  for (float time = 0; time <= duration;) {
    time += Time::DeltaTime();
    // The loop ends only once time has passed duration, so the last round has a share of 1 and the
    // tubes end exactly full and empty.
    const float share = EaseIn(Easing::kSine, Clamp01(time / duration));
    for (size_t i = 0; i < tubes.size(); ++i) tubes[i]->Fill = Lerp(fills[i], 1, share);
    bigTube->Fill = Lerp(before, 0, share);
    co_await EndOfFrame();
  }
  colorNotSet_ = true;
  clearing_ = false;
  tap->Close();
}

// --- The explosion can't be stopped

void MixerController::Explode() {
  // OnFrame calls this on every frame while the mix suits, so exploding_ lets Boom start only
  // once. Below a level of 0.15 the player can still change the mix.
  if (exploding_ || MixerBigTestTube::Instance()->Fill < 0.15f) return;
  exploding_ = true;
  BackButton::Instance()->SetActive(false);
  StartRoutine(Boom());
}

void MixerController::SwitchOn(const Emitters& emitters) {
  for (const Ref<ParticleSystem>& emitter : emitters) {
    emitter->Owner().SetActive(true);
    emitter->emission.enabled = true;
    emitter->Play();
  }
}

void MixerController::ThrowOff(const Ref<Toolkit::B2DBody>& thing) {
  if (!thing) return;
  // The blob's sticks to this body go first, so none is left holding a body that is destroyed.
  bc->RemoveStickConnectedTo(thing->body);
  Destroy(&thing->Owner());
}

// One second of quiet, one of rumble up to volume 0.25, two more up to 0.99, then the blast. The
// rumble fades within about a quarter of a second while the screen turns white.
Routine MixerController::Boom() {
  Ref<AudioSource> rumble = Get<AudioSource>();
  co_await Seconds(1);
  SwitchOn(PrePreExplotionSystems);
  rumble->SetVolume(0);
  rumble->Play();
  for (float time = 0; time < 1;) {
    time += Time::DeltaTime();
    rumble->SetVolume(0.25f * time);
    co_await EndOfFrame();
  }
  SwitchOn(PreExplotionSystems);
  MixerBigTestTube::Instance()->Shake();
  // Called two seconds before newBlobEvolved chooses the next scene.
  bc->ExplodeEvo();
  for (float time = 0; time < 2;) {
    time += Time::DeltaTime();
    rumble->SetVolume(0.25f + 0.37f * time);
    co_await EndOfFrame();
  }
  MixerBigTestTube::Instance()->MaxOut();
  ThrowOff(Lid);
  if (bc->MainDescription->ShapeType == BlobShapeType::MESH) ThrowOff(BigTubeBody);
  BlobMagnet->Owner().SetActive(true);
  BlobMagnet->Xfactor = 10;
  SwitchOn(ExplotionSystems);
  AudioManager::Play("explosion");
  SceneSwitch::Instance()->StartFaidOutWhite(newBlobEvolved ? "Congratulations" : "Lab");
  if (newBlobEvolved) RoomAmbience::SetPlaying(false);
  while (rumble->Volume() > 0) {
    rumble->SetVolume(std::max(0.0f, rumble->Volume() - 4 * Time::DeltaTime()));
    co_await NextFrame();
  }
}

}  // namespace Periodo
