/*
 * Drives loops, effects and the music's filters from what happens in a scene, frame by frame. In
 * corridors the player's place along the rail and the opening of windows and doors set volume, pan
 * and pitch; monster rooms, particles and the title have controllers of their own. Loop sources
 * are kept between frames and handed back to PlayLoop. The music player is shared, so each
 * controller that steers it sets its filters anew, and the level transition is blended into those
 * values.
 */
#include "modules/Creakhall/sounds/AudioController.h"

#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;
using Toolkit::VezaraVeved;

namespace Creakhall {

// Gives an empty Ref while there is no game or no character, so callers have to check it.
Ref<MovementControllerRail> AudioController::Walk() {
  Ref<Game> game = Game::Instance();
  return game && game->character ? game->character->movement.As<MovementControllerRail>()
                                 : Ref<MovementControllerRail>();
}

// The slide is heard backwards while it opens.
void AudioController::WindowSounds::Play(float playerSplineTime) {
  if (!window) return;
  const float open = window->GetOpenAmount(), speed = window->GetSpeed();
  auto outside = Sound(&AudioHub::windowAmbienceLoop);
  auto sliding = Sound(&AudioHub::windowSlideRizez);
  if (open > 0 && outside) {
    // With a curve, the volume grows as the window opens: a curve value of 0.5, an opening of 0.4
    // and a base of 0.2 give 0.3. Without one, the base volume is used however far it is open.
    float volume =
        ambience ? ambience->Evaluate(playerSplineTime) * (open + outside->BaseVolume) : outside->BaseVolume;
    if (volume > 0) ambienceSource = AudioManager::PlayLoop(outside, ambienceSource, 0.0f, volume, 1);
  }
  // A positive speed means closing. The flag lets the bang sound once per closing, and a faster
  // window bangs louder: a speed of 0.5 adds 0.65 to the base volume.
  if (open <= 0 && speed > 0 && !hasSlammed) {
    hasSlammed = true;
    if (auto bang = Sound(&AudioHub::windowSlideEnd))
      AudioManager::PlayEffect(bang, 0.0f, bang->BaseVolume + 1.3f * speed);
  }
  if (std::abs(speed) > 0.1f) {
    // The sign gives the direction and the clamps keep the pitch in a narrow band: speed 1 gives
    // 0.15, raised to 0.2, and speed -2 gives -0.3.
    float pitch = speed > 0 ? Clamp(0.15f * speed, 0.2f, 0.3f) : Clamp(0.15f * speed, -0.35f, -0.25f);
    dragSource = AudioManager::PlayLoop(sliding, dragSource, 0.0f, 1, pitch);
  }
  // The flag is dropped as soon as the window is open again, which readies the next bang.
  hasSlammed = hasSlammed && open <= 0;
}

void AudioController::MusicDoor::Fields(FieldVisitor& f) {
  f("door", door), f("volume", volume), f("pan", pan), f("lowpass", lowpass);
}

// Opening the door, or walking towards it, lets the music through.
void AudioController::MusicDoorLowPassFilter(const MusicDoor& behind, float t, bool panLeft) {
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  const Ref<LevelData>& current = LevelManager::GetCurrentLevel();
  if (!music || !levels || !current || !behind.door) return;
  const float open = behind.door->GetOpenAmount(), dark = levels->GetTransitionAmount();
  // A half open door adds 0.03 to what the curve gives for the player's place.
  float volume = 0.06f * open + (behind.volume ? behind.volume->Evaluate(t) : 0);
  // Outside the range of the pan curve, its value at 0 is used.
  float pan =
      behind.pan ? (behind.pan->IsWithin(t) ? behind.pan->Evaluate(t) : behind.pan->valueCurve(0)) : 0;
  float lowpass = behind.lowpass ? 0.4f * open + behind.lowpass->Evaluate(t) : 0.05f, highpass = 0;
  // The target level is remembered, so the branches below still know it once the preparing is
  // over.
  if (levels->IsPreparingToLoadLevel()) baseLoadingLevelData_ = levels->GetLoadingLevelData();
  if (!baseLoadingLevelData_) {
    // No level is being left for, so this is the arrival: the highpass moves back to the level's
    // normal value as the dark fades.
    if (dark > 0)
      highpass = Lerp(current->musicHighpassFrequency, current->musicHighpassFrequencyOnTransition, dark);
  } else if (baseLoadingLevelData_->levelType == LevelType::MonsterRoom) {
    // On the way to a monster room the music plays on and glides to that room's settings: at dark
    // 0.5, a volume of 0.1 with a target of 0.5 gives 0.3.
    pan = Lerp(pan, 0, dark);
    lowpass = Lerp(lowpass, baseLoadingLevelData_->musicLowpassFrequency, dark);
    volume = Lerp(volume, baseLoadingLevelData_->musicVolume, dark);
    highpass = dark * baseLoadingLevelData_->musicHighpassFrequencyOnTransition;
  } else {
    // For other levels the music fades out, and the song is stopped once it is fully dark.
    volume = Lerp(volume, 0, dark);
    if (dark == 1) music->StopCurrentSong(true);
  }
  music->SetMasterVolume(volume, 10);
  // Mirrored only after the blending, so the same curves can serve a door on the other side.
  music->SetMasterPan(panLeft ? -pan : pan);
  music->SetLowpassCutoff(lowpass);
  music->SetHighpassCutoff(highpass);
}

// --- Corridors

void CorridorAudioController::Window::Fields(FieldVisitor& f) {
  f("window", window), f("ambience", ambience), f("hasSlammed", hasSlammed);
}

void CorridorAudioController::Fields(FieldVisitor& f) {
  f("ambiences", ambiences), f("windows", windows), f("musicDoor", musicDoor);
}

void CorridorAudioController::Setup() {
  // A window set as hasSlammed begins with its bang already spent, so it stays quiet until it has
  // been opened once.
  for (const Window& window : windows) sounds_.push_back({window.window, window.ambience, window.hasSlammed});
}

void CorridorAudioController::Tick() {
  Ref<MovementControllerRail> walk = Walk();
  if (!walk) return;
  const float t = walk->GetPlayerSplineTime();
  // The exchange stores the new place on every frame, even during a transition, so the next
  // comparison is with the frame just before. Smaller steps than 1e-5 count as standing still.
  const bool walks = std::abs(t - std::exchange(previousPlayerSplineTime_, t)) > 1e-5f;
  if (!LevelManager::Instance()->IsTransitioning())
    for (Ambience& ambience : ambiences) {
      const float volume = ambience.volume ? ambience.volume->Evaluate(t) : 1;
      if (volume > 0 && (walks || !ambience.onlyWhileWalking))
        ambience.source = AudioManager::PlayLoop(ambience.loop, ambience.source, ambience.pan, volume);
    }
  // Windows and music go on during a transition, unlike the ambiences above; the music has to,
  // because its fade is worked out in there.
  for (WindowSounds& window : sounds_) window.Play(t);
  MusicDoorLowPassFilter(musicDoor, t);
}

// --- Monster rooms

void MonsterRoomAudioController::Tick() {
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (Ref<MusicPlayer> music = MusicPlayer::Instance(); music && levels) {
    // Pan and lowpass are set on every frame, which undoes what a corridor's door left on the
    // shared player.
    music->SetHighpassCutoff(0.1f * levels->GetTransitionAmount());
    music->SetLowpassCutoff(1);
    music->SetMasterPan(0);
  }
  const Ref<CameraController>& camera = Game::Instance()->currentRoom->cameraController;
  const Ref<Camera> view = Camera::Main();
  // Near means less than 5 units along x from the camera's place 0. A farVolume of 1 makes the
  // distance irrelevant, and without a camera the loop plays at full volume.
  const bool isNear =
      farVolume == 1 || !camera || !view || std::abs(view->Owner().Position().x - camera->PlaceOf(0).x) < 5;
  source_ = AudioManager::PlayLoop(ambience, source_, 0.0f, isNear ? 1 : farVolume);
}

// --- Particles

void ParticleAudioController::ParticleSoundGroup::Fields(FieldVisitor& f) {
  f("particleSystem", particleSystem), f("playOnEnterTrigger", playOnEnterTrigger);
  f("playOnTriggersEffect", playOnTriggersEffect), f("playOnCollision", playOnCollision);
  f("playOnCollisionEffect", playOnCollisionEffect);
}

void ParticleAudioController::Setup() {
  for (ParticleSoundGroup& group : particleGroup) {
    // The handlers hold references to the groups, so particleGroup must not grow or be reordered
    // after this. Hits only set a flag, while entering particles are counted.
    group.particleSystem->hit.Add({this, [&group](const ParticleHit&) { group.hasCollided = true; }});
    group.particleSystem->entered.Add(
        {this, [&group](ParticleSystem* system) { group.nrParticles += system->Entered().size(); }});
  }
}

// One out of reach is heard when the player comes near.
void ParticleAudioController::Tick() {
  const Ref<Character>& player = Game::Instance()->character;
  if (!player) return;
  for (ParticleSoundGroup& group : particleGroup) {
    const Vector3& place = group.particleSystem->Owner().Position();
    // Only the distance along x counts. Skipping leaves the flag and the count as they are, so
    // they wait for a later frame.
    if (std::abs(player->Owner().Position().x - place.x) > maxAudibleDistance) continue;
    if (group.playOnCollision && std::exchange(group.hasCollided, false))
      AudioManager::PlayEffect(group.playOnCollisionEffect, place);
    if (!group.playOnEnterTrigger) continue;
    // One effect for each particle that entered: three of them play three effects in this frame,
    // whereas any number of collisions plays one.
    for (; group.nrParticles > 0; --group.nrParticles)
      AudioManager::PlayEffect(group.playOnTriggersEffect, place);
  }
}

// --- The title

void TitleAudioController::Fields(FieldVisitor& f) {
  f("outdoorAmbienceLoop", outdoorAmbienceLoop), f("musicVolumeCurve", musicVolumeCurve);
  f("audioReverbCurve", audioReverbCurve), f("lowpassCutoffCurve", lowpassCutoffCurve);
}

void TitleAudioController::Setup() {
  if (Ref<MusicPlayer> music = MusicPlayer::Instance()) music->SetReverb(0, true);
}

void TitleAudioController::Tick() {
  const Ref<LevelManager>& levels = LevelManager::Instance();
  const Ref<LevelData>& level = LevelManager::GetCurrentLevel();
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  // While the next level is being prepared, the three curves turn the darkness into volume, reverb
  // and lowpass, and the outdoor loop is not renewed.
  if (levels->IsPreparingToLoadLevel() && music && level) {
    const float dark = levels->GetTransitionAmount();
    music->SetMasterVolume(musicVolumeCurve(dark) * level->musicVolume, 10);
    music->SetReverb(audioReverbCurve(dark), true);
    music->SetLowpassCutoff(lowpassCutoffCurve(dark), true);
  } else if (!levels->IsLoadingScene()) {
    source_ = AudioManager::PlayLoop(outdoorAmbienceLoop, source_);
  }
}

}  // namespace Creakhall
