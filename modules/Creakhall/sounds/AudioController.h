#pragma once
// Keeps a room's sounds alive: what is heard through windows, and the music that comes from behind a door.
#include "modules/Creakhall/house/LevelManager.h"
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
  engine::Ref<LevelData> _baseLoadingLevelData;
};

// Corridors: the room's own loops along the way, its windows, and the music behind its door.
class CorridorAudioController : public AudioController {
 public:
  struct Ambience {
    engine::Ref<Toolkit::SALoop> loop;
    ValueCurve volume;
    AudioManager::Source source;
    void Fields(engine::FieldVisitor& f) { f("loop", loop), f("volume", volume); }
  };
  struct Window {
    engine::Ref<OpenCloseInteractible> window;
    ValueCurve ambience;
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  std::vector<Ambience> ambiences;
  std::vector<Window> windows;
  MusicDoor musicDoor;
  std::vector<WindowSounds> sounds_;
};

// Monster rooms: one loop, and the music gets thin while it goes dark.
class MonsterRoomAudioController : public AudioController {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ambience", ambience); }
  void Tick() override;

 private:
  engine::Ref<Toolkit::SALoop> ambience;
  AudioManager::Source source_;
};

}  // namespace Creakhall
