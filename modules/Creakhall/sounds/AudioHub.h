#pragma once
// The sounds of a room. Each kind of room derives a table of its own from SceneAudioHub; what all rooms share
// is in the general one. Whoever plays one asks for its slot, and gets none in a room of another kind:
//   AudioManager::PlayEffect(Sound(&AudioHub::doorClose));
//   AudioManager::PlayEffect(Sound(&LobbyAudioHub::clockTick), place);
#include <map>
#include <string>
#include <type_traits>

#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/sounds/AudioManager.h"

namespace Creakhall {

class AudioHub;

class SceneAudioHub : public engine::Component {
 public:
  using Effect = AudioManager::Effect;
  using Loop = AudioManager::Loop;
  using Clip = engine::Ref<engine::AudioClip>;
  void Fields(engine::FieldVisitor& f) override {
    f("general", general), f("music", music), f("musicTracks", musicTracks);
  }
  engine::Ref<AudioHub> general;
  Clip music;                     // the song, or
  std::vector<Clip> musicTracks;  // its layers, which run together
};

class AudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Loop windowAmbienceLoop, lampAmbience, windowSlideRizez, lurkerRun;
  Effect floorSqueakGroup, stairsCreakingGroup, doorOpenInit, doorClose, pipeDoIt, windowSlideEnd, lampTap,
      wallEyes, lurkerSpiderHide;
  Effect elevatorDoorBell, elevatorDoorOpen, elevatorDoorClose, elevatorDoorBellInElevator,
      elevatorDoorOpenInElevator, elevatorDoorCloseInElevator;
  Clip doorSqueakOpenClip, doorSqueakCloseClip;
};

class LobbyAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Loop lobbyAmbience, basementElevatorEngineLoop;
  Effect clockTick, clockTock, clockBell, clockBellWindUp, clockOneBell, clockClose,
      basementElevatorButtonStart, basementElevatorButtonStop;
};

class LabCorridorAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Loop jungleEnvironmentLoop, ambienceEnvironmentLoop, jungleBeatLoop;
};

class KitchenCorridorAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Loop ambienceEnvironmentLoop, lowerAmbienceEnvironmentLoop, lavaLampFloaty, lavalampRegular;
  Effect cuttleryEffect, fridgeOpen, fridgeClose;
};

class TopFloorCorridorAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Effect moonCaseTouch, starSignTouch, starScopeUp, starScopeDown;
};

// The room's table, if it is of that kind.
template <class Hub>
engine::Ref<Hub> HubOf() {
  engine::Ref<Game> game = Game::Instance();
  if (!game || !game->currentRoom || !game->currentRoom->audioHub) return nullptr;
  if constexpr (std::is_same_v<Hub, AudioHub>)
    return game->currentRoom->audioHub->general;
  else
    return game->currentRoom->audioHub.template As<Hub>();
}

template <class Hub, class S>
engine::Ref<S> Sound(engine::Ref<S> Hub::*slot) {
  engine::Ref<Hub> hub = HubOf<Hub>();
  return hub ? (*hub).*slot : engine::Ref<S>();
}

// A tune for things that sing: names of notes, and how high each is.
class NoteSequence : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("sequenceName", sequenceName), f("notes", notes); }
  static int NumberOf(const std::string& note);  // 0 for unknown ones
  static float GetPitchFromNote(int note);
  std::string sequenceName;
  std::vector<std::string> notes;
};

}  // namespace Creakhall
