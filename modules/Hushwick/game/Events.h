#pragma once
// All that is told in the house, and what each event carries. Two more stand beside the types that they
// carry: GetNervous and EatIt.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace Hushwick {

class CRoom;
class InteractiveObjectContainer;
class LureContainer;
struct VTouch;

// Settings name events, too, so each has its text.
template <class... A>
struct Message {
  const char* name;
};

namespace Events {

using Object = engine::Ref<engine::SceneObject>;
using Spots = std::vector<Object>;

// --- Rooms, screen and who comes
inline constexpr Message<CRoom*> PreSwitchRoom{"Pre Switch Room"};
inline constexpr Message<> SwitchedRoom{"Switched Room"};
inline constexpr Message<engine::Vector3, float> StartRoomTransition{
    "StartRoomTransition"};  // where to, how fast
inline constexpr Message<> StartGame{"StartGame"};
inline constexpr Message<> StartButtonPressed{"StartButtonPressed"};
inline constexpr Message<float> FadeToBlack{"FadeToBlack"};  // seconds
inline constexpr Message<float> FadeToClear{"FadeToClear"};  // seconds
inline constexpr Message<bool> DoneFading{"DoneFading"};     // now it is black
inline constexpr Message<float> MusicStart{"Music Start"};   // seconds
inline constexpr Message<float> MusicStop{"Music Stop"};     // seconds
inline constexpr Message<> ResizeCamera{"Resize Camera"};
inline constexpr Message<> ShowCrossPromo{"Show Cross Promo"};
inline constexpr Message<> HideCrossPromo{"Hide Cross Promo"};
inline constexpr Message<> ShowUIButton{"ShowUIButton"};
inline constexpr Message<Object> Spawn{"Spawn"};
inline constexpr Message<> Listen{"Listen"};
inline constexpr Message<> DoAutoSpawn{"DoAutoSpawn"};
inline constexpr Message<std::string> VictimLeftScreen{"VictimLeftScreen"};  // his name
inline constexpr Message<> ClimbingVictimLeftScreen{"ClimbingVictimLeftScreen"};
inline constexpr Message<> VictimCompletelySpawned{"VictimCompletelySpawned"};
inline constexpr Message<> FinishedPan{"FinishedPan"};
inline constexpr Message<> GhostAsleep{"GhostAsleep"};
inline constexpr Message<> EndAllThings{"EndAllThings"};

// --- The ghost, its shouts, and hints
inline constexpr Message<bool> GaspoButtonPressed{"GaspoButtonPressed"};  // on one of the people
inline constexpr Message<> VisibleBigGaspo{"VisibleBigGaspo"};
inline constexpr Message<> HiddenBigGaspo{"HiddenBigGaspo"};
inline constexpr Message<Object> SmallGaspo{"SmallGaspo"};
inline constexpr Message<> SmallGaspoFinished{"SmallGaspoFinished"};
inline constexpr Message<> KillMusic{"KillMusic"};
inline constexpr Message<float> AnimatingGhost{"AnimatingGhost"};  // seconds
inline constexpr Message<> ShowGhost{"ShowGhost"};
inline constexpr Message<VTouch*> ReleaseGhost{"ReleaseGhost"};
inline constexpr Message<> GhostForceReleased{"GhostForceReleased"};
inline constexpr Message<Object, bool> GoToHotSpot{"GoToHotSpot"};  // the spot; the first game's
inline constexpr Message<engine::Vector2> ReachedHotSpot{"ReachedHotSpot"};
inline constexpr Message<> GhostLockedIn{"GhostLockedIn"};
inline constexpr Message<> GhostInTutorialHotspot{"GhostInTutorialHotspot"};
inline constexpr Message<> AtticLampTurnedOn{"AtticLampTurnedOn"};
inline constexpr Message<> GhostSpotted{"Ghost Spotted"};
inline constexpr Message<Object, float> SpotPosition{"SpotPosition"};          // the place, seconds
inline constexpr Message<Object, float> PostSpotPosition{"PostSpotPosition"};  // the place, seconds
inline constexpr Message<> AfterSpotted{"AfterSpotted"};
inline constexpr Message<> Scared{"Scared"};
inline constexpr Message<> AfterScare{"AfterScare"};
inline constexpr Message<> StartRunningOut{"StartRunningOut"};
inline constexpr Message<std::string> PlayingScaredLarge{"PlayingScaredLarge"};  // the flip-book
inline constexpr Message<> StopVictim{"StopVictim"};
inline constexpr Message<> ZoomReset{"ZoomReset"};
inline constexpr Message<> SpeedUpGreet{"SpeedUpGreet"};
inline constexpr Message<engine::Vector3, float> SnakeScare{"SnakeScare"};  // where to, seconds
inline constexpr Message<> NormalSnakeReaction{"NormalSnakeReaction"};
inline constexpr Message<> DisplayHint{"DisplayHint"};
inline constexpr Message<> HideHint{"HideHint"};
inline constexpr Message<bool> GiveHelp{"GiveHelp"};  // not for the first time
inline constexpr Message<> StartHeartBeat{"StartHeartBeat"};
inline constexpr Message<> StopHeartBeat{"StopHeartBeat"};

// --- The people and the things
inline constexpr Message<InteractiveObjectContainer*> Lure{"Lure"};
inline constexpr Message<InteractiveObjectContainer*> SlowLure{"SlowLure"};
inline constexpr Message<Spots> StopLure{"StopLure"};
inline constexpr Message<engine::Vector2> Reached{"Reached"};
inline constexpr Message<> SplashVictim{"SplashVictim"};
inline constexpr Message<> WakeUp{"WakeUp"};
inline constexpr Message<LureContainer*> DoTheDANCE{"DoTheDANCE"};
inline constexpr Message<> StopDance{"StopDance"};
inline constexpr Message<bool, bool> StartSimpleInteract{
    "StartSimpleInteract"};  // his light goes out; a low switch
inline constexpr Message<bool, float> StartLoopingInteract{
    "StartLoopingInteract"};                                             // his light goes out; seconds
inline constexpr Message<float> StartInteractLoop{"StartInteractLoop"};  // seconds
inline constexpr Message<bool, std::string> StartAdvancedAnimation{
    "StartAdvancedAnimation"};  // his light goes out; what he does
inline constexpr Message<> AdvancedInteractStart{"AdvancedInteractStart"};
inline constexpr Message<> AdvancedInteractFinished{"AdvancedInteractFinished"};
inline constexpr Message<bool> StartSitInteract{"StartSitInteract"};  // from the side
inline constexpr Message<> StartSleepInteract{"StartSleepInteract"};
inline constexpr Message<> SitUp{"SitUp"};
inline constexpr Message<bool> Rise{"Rise"};                                   // from the side
inline constexpr Message<float> VictimSwitchingState{"VictimSwitchingState"};  // seconds

// --- Food
inline constexpr Message<> OpenMouth{"OpenMouth"};
inline constexpr Message<> CloseMouth{"CloseMouth"};
inline constexpr Message<> StartEatingProcess{"StartEatingProcess"};
inline constexpr Message<> OmNomNom{"OmNomNom"};
inline constexpr Message<> DogTreat{"DogTreat"};

}  // namespace Events
}  // namespace Hushwick
