#pragma once
// Keeps a room's sounds alive: what is heard through windows, and the music that comes from behind a door.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/splines/SplineExtension.h"

namespace Creakhall {

class MovementControllerRail;
class OpenCloseInteractible;

using ValueCurve = engine::Ref<Toolkit::SplineExtensionValueCurve>;

class AudioController : public Toolkit::MasterBehaviour {
 public:
  // A window, and whether it has banged since it was last open.
  struct WindowSounds {
    engine::Ref<OpenCloseInteractible> window;
    ValueCurve ambience;  // over the player's way; may be none
    bool hasSlammed = false;
    AudioManager::Source ambienceSource, dragSource;
    void Play(float playerSplineTime);
  };
  // How the music behind a door is heard along the way to it. Each may be none.
  struct MusicDoor {
    engine::Ref<OpenCloseInteractible> door;
    ValueCurve volume, pan, lowpass;
    void Fields(engine::FieldVisitor& f);
  };

 protected:
  static engine::Ref<MovementControllerRail> Walk();
  void MusicDoorLowPassFilter(const MusicDoor& behind, float playerSplineTime, bool panLeft = false);

 private:
  engine::Ref<LevelData> baseLoadingLevelData_;
};

// Corridors: the room's own loops along the way, its windows, and the music behind its door.
class CorridorAudioController : public AudioController {
 public:
  struct Ambience {
    engine::Ref<Toolkit::SALoop> loop;
    ValueCurve volume;
    float pan = 0;
    bool onlyWhileWalking = false;  // such as walls that creak
    AudioManager::Source source;
    void Fields(engine::FieldVisitor& f) {
      f("loop", loop), f("volume", volume), f("pan", pan), f("onlyWhileWalking", onlyWhileWalking);
    }
  };
  struct Window {
    engine::Ref<OpenCloseInteractible> window;
    ValueCurve ambience;
    bool hasSlammed = true;  // it isn't heard before it has been open
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  std::vector<Ambience> ambiences;
  std::vector<Window> windows;
  float previousPlayerSplineTime_ = 0;
  MusicDoor musicDoor;
  std::vector<WindowSounds> sounds_;
};

// Monster rooms: one loop, and the music gets thin while it goes dark.
class MonsterRoomAudioController : public AudioController {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ambience", ambience), f("farVolume", farVolume); }
  void Tick() override;

 private:
  engine::Ref<Toolkit::SALoop> ambience;
  float farVolume = 1;  // where the camera is away from its first place
  AudioManager::Source source_;
};

// Particles that are heard when they hit something, or fly into somewhere; only near the player.
class ParticleAudioController : public AudioController {
 public:
  struct ParticleSoundGroup {
    engine::Ref<engine::ParticleSystem> particleSystem;
    bool playOnEnterTrigger = false, playOnCollision = false;
    AudioManager::Effect playOnTriggersEffect, playOnCollisionEffect;
    size_t nrParticles = 0;  // that entered since it was last heard
    bool hasCollided = false;
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override {
    f("maxAudibleDistance", maxAudibleDistance), f("particleGroup", particleGroup);
  }
  void Setup() override;
  void Tick() override;

 private:
  float maxAudibleDistance = 7;
  std::vector<ParticleSoundGroup> particleGroup;
};

// The house is entered: what is heard outside follows the fade.
class TitleAudioController : public AudioController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  engine::Ref<Toolkit::SALoop> outdoorAmbienceLoop;
  engine::Curve musicVolumeCurve = engine::Curve::Linear(1, 0),
                audioReverbCurve = engine::Curve::Linear(0, 0.6f),
                lowpassCutoffCurve = engine::Curve::Linear(1, 0.05f);  // over the fade
  AudioManager::Source source_;
};

}  // namespace Creakhall
