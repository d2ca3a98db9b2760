/*
 * Hands the sound slots of each kind of room to a field visitor, and turns the names of notes into
 * numbers and pitches. Each table passes the visitor to SceneAudioHub first, so the music and the
 * link to the general table are visited along with its own slots. A note goes through NumberOf to
 * get its number, and GetPitchFromNote takes such a number.
 */
#include "modules/Creakhall/sounds/AudioHub.h"

#include "modules/Creakhall/game/Utils.h"

using namespace engine;

namespace Creakhall {

// A slot that is declared in the header but not named here is passed over by the visitor, so a new
// sound needs a line in both places.
void AudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("windowAmbienceLoop", windowAmbienceLoop), f("lampAmbience", lampAmbience);
  f("windowSlideRizez", windowSlideRizez), f("lurkerRun", lurkerRun);
  f("floorSqueakGroup", floorSqueakGroup), f("stairsCreakingGroup", stairsCreakingGroup);
  f("doorOpenInit", doorOpenInit), f("doorClose", doorClose);
  f("pipeDoIt", pipeDoIt), f("windowSlideEnd", windowSlideEnd), f("lampTap", lampTap);
  f("wallEyes", wallEyes), f("lurkerSpiderHide", lurkerSpiderHide);
  f("elevatorDoorBell", elevatorDoorBell), f("elevatorDoorOpen", elevatorDoorOpen);
  f("elevatorDoorClose", elevatorDoorClose);
  f("elevatorDoorBellInElevator", elevatorDoorBellInElevator);
  f("elevatorDoorOpenInElevator", elevatorDoorOpenInElevator);
  f("elevatorDoorCloseInElevator", elevatorDoorCloseInElevator);
  f("doorSqueakOpenClip", doorSqueakOpenClip), f("doorSqueakCloseClip", doorSqueakCloseClip);
}

void LobbyAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("lobbyAmbience", lobbyAmbience), f("basementElevatorEngineLoop", basementElevatorEngineLoop);
  f("clockTick", clockTick), f("clockTock", clockTock);
  f("clockBell", clockBell), f("clockBellWindUp", clockBellWindUp), f("clockOneBell", clockOneBell);
  f("clockClose", clockClose);
  f("basementElevatorButtonStart", basementElevatorButtonStart);
  f("basementElevatorButtonStop", basementElevatorButtonStop);
}

void LabCorridorAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("jungleEnvironmentLoop", jungleEnvironmentLoop), f("ambienceEnvironmentLoop", ambienceEnvironmentLoop);
  f("jungleBeatLoop", jungleBeatLoop);
}

void KitchenCorridorAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("ambienceEnvironmentLoop", ambienceEnvironmentLoop);
  f("lowerAmbienceEnvironmentLoop", lowerAmbienceEnvironmentLoop);
  f("lavaLampFloaty", lavaLampFloaty), f("lavalampRegular", lavalampRegular);
  f("cuttleryEffect", cuttleryEffect), f("fridgeOpen", fridgeOpen), f("fridgeClose", fridgeClose);
}

void TopFloorCorridorAudioHub::Fields(FieldVisitor& f) {
  SceneAudioHub::Fields(f);
  f("moonCaseTouch", moonCaseTouch), f("starSignTouch", starSignTouch), f("starScopeUp", starScopeUp);
  f("starScopeDown", starScopeDown);
}

// The number is the place in the list: "A3" gives 2 and "F#4" gives 5. A name put in the middle
// would shift all that follow. The match is exact, so "a3" is unknown.
int NoteSequence::NumberOf(const std::string& note) {
  static constexpr const char* names[] = {"B2", "F#3", "A3", "C#4", "E4", "F#4"};
  for (int i = 0; i < 6; ++i)
    if (note == names[i]) return i;
  // An unknown name can't be told from "B2", which is also 0.
  return 0;
}

float NoteSequence::GetPitchFromNote(int note) { return Utils::ComputeNotePitch(static_cast<float>(note)); }

}  // namespace Creakhall
