/*
 * Plays the effects and loops of the play scene and the effects of the world grid through
 * VezaraVeved, and ties the play scene's effects to names and numbers. Effects() pairs names with
 * member pointers; Fields walks it to visit the members, and GetSoundEffectFromId hashes the same
 * names to find one by number. The static calls that take a member pointer look up the instance
 * themselves, so callers need no hub at hand. The world grid plays through the static Play that
 * takes an effect, which needs VezaraVeved but no JelliesAudioHubGame instance.
 */
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

#include "engine/core/Log.h"
#include "modules/Jiggum/saves/HashCode.h"

using namespace engine;
using Toolkit::VezaraVeved;

namespace Jiggum {

// A name here is both the key that Fields visits and the input of the hash. Renaming an entry
// therefore changes the number by which saved worlds know the sound, while reordering entries
// leaves the numbers alone. An effect left out of the table would neither be visited by Fields nor
// be found by number.
std::vector<std::pair<const char*, Ref<SAEffect> JelliesAudioHubGame::*>> JelliesAudioHubGame::Effects()
    const {
  return {{"CharacterSelectButton", &JelliesAudioHubGame::CharacterSelectButton},
          {"CharacterSelected", &JelliesAudioHubGame::CharacterSelected},
          {"JumpButtonDown", &JelliesAudioHubGame::JumpButtonDown},
          {"JumpButtonUp", &JelliesAudioHubGame::JumpButtonUp},
          {"MoveButtonDown", &JelliesAudioHubGame::MoveButtonDown},
          {"MoveButtonUp", &JelliesAudioHubGame::MoveButtonUp},
          {"BackButton", &JelliesAudioHubGame::BackButton},
          {"CameraShutter", &JelliesAudioHubGame::CameraShutter},
          {"CameraSelectButton", &JelliesAudioHubGame::CameraSelectButton},
          {"CameraPhotoPutAway", &JelliesAudioHubGame::CameraPhotoPutAway},
          {"MyBrixelButton", &JelliesAudioHubGame::MyBrixelButton},
          {"ZoomInButton", &JelliesAudioHubGame::ZoomInButton},
          {"ZoomOutButton", &JelliesAudioHubGame::ZoomOutButton},
          {"PaintToolButton", &JelliesAudioHubGame::PaintToolButton},
          {"PaintToolPaintJelly", &JelliesAudioHubGame::PaintToolPaintJelly},
          {"PaintToolNote", &JelliesAudioHubGame::PaintToolNote},
          {"PaintToolChangeColor", &JelliesAudioHubGame::PaintToolChangeColor},
          {"EraseToolButton", &JelliesAudioHubGame::EraseToolButton},
          {"ReleaseEraseTool", &JelliesAudioHubGame::ReleaseEraseTool},
          {"EraserEatsJelly", &JelliesAudioHubGame::EraserEatsJelly},
          {"OpenInventory", &JelliesAudioHubGame::OpenInventory},
          {"CloseInventory", &JelliesAudioHubGame::CloseInventory},
          {"SelectItemInInventory", &JelliesAudioHubGame::SelectItemInInventory},
          {"PickUpItemFromInventory", &JelliesAudioHubGame::PickUpItemFromInventory},
          {"PickUpJellyFromInventory", &JelliesAudioHubGame::PickUpJellyFromInventory},
          {"JellyPlace", &JelliesAudioHubGame::JellyPlace},
          {"JellyWakeUp", &JelliesAudioHubGame::JellyWakeUp},
          {"JellyGrab", &JelliesAudioHubGame::JellyGrab},
          {"JellyConnect", &JelliesAudioHubGame::JellyConnect},
          {"JellyDelete", &JelliesAudioHubGame::JellyDelete},
          {"JellyMerge", &JelliesAudioHubGame::JellyMerge},
          {"JellyTransformToObject", &JelliesAudioHubGame::JellyTransformToObject},
          {"CrumblingJellyCracks", &JelliesAudioHubGame::CrumblingJellyCracks},
          {"CrumblingJellyDissolves", &JelliesAudioHubGame::CrumblingJellyDissolves},
          {"CrumblingJellyReappears", &JelliesAudioHubGame::CrumblingJellyReappears},
          {"StickingOnStickyJelly", &JelliesAudioHubGame::StickingOnStickyJelly},
          {"ReleasedFromStickyJelly", &JelliesAudioHubGame::ReleasedFromStickyJelly},
          {"BounceOnBouncyJelly", &JelliesAudioHubGame::BounceOnBouncyJelly},
          {"BounceOnSuperBouncyJelly", &JelliesAudioHubGame::BounceOnSuperBouncyJelly},
          {"EnterTransportJelly", &JelliesAudioHubGame::EnterTransportJelly},
          {"BounceInTransportJelly", &JelliesAudioHubGame::BounceInTransportJelly},
          {"ExitTransportJelly", &JelliesAudioHubGame::ExitTransportJelly},
          {"FootstepsOnGrass", &JelliesAudioHubGame::FootstepsOnGrass},
          {"EnteringWater", &JelliesAudioHubGame::EnteringWater},
          {"ExitingWater", &JelliesAudioHubGame::ExitingWater},
          {"PlaceObject", &JelliesAudioHubGame::PlaceObject},
          {"DeleteObject", &JelliesAudioHubGame::DeleteObject},
          {"PlaceMovingPlatform", &JelliesAudioHubGame::PlaceMovingPlatform},
          {"PickUpMovingPlatform", &JelliesAudioHubGame::PickUpMovingPlatform},
          {"BrakeMovingPlatform", &JelliesAudioHubGame::BrakeMovingPlatform},
          {"DoorIconAppears", &JelliesAudioHubGame::DoorIconAppears},
          {"DoorIconDisappears", &JelliesAudioHubGame::DoorIconDisappears},
          {"DoorOpens", &JelliesAudioHubGame::DoorOpens},
          {"EnterDoor", &JelliesAudioHubGame::EnterDoor},
          {"PhotoSearchFailed", &JelliesAudioHubGame::PhotoSearchFailed},
          {"PhotoSearchSucceeded", &JelliesAudioHubGame::PhotoSearchSucceeded},
          {"PhotoPlaced", &JelliesAudioHubGame::PhotoPlaced},
          {"PlacementFrameAppears", &JelliesAudioHubGame::PlacementFrameAppears}};
}

void JelliesAudioHubGame::Fields(FieldVisitor& f) {
  for (const auto& [name, sound] : Effects()) f(name, this->*sound);
  // The loops and the lists are not in Effects(), so they are visited one by one and cannot be
  // found by number.
  f("EraserMoves", EraserMoves);
  f("MoveScrollBall", MoveScrollBall);
  f("BrakeScrollBall", BrakeScrollBall);
  f("MagicJellyLoop", MagicJellyLoop);
  f("MoveInTransportJelly", MoveInTransportJelly);
  f("MovingThroughWater", MovingThroughWater);
  f("WaitingForMerge", WaitingForMerge), f("FuseBurns", FuseBurns);
  f("ConveyorLeft", ConveyorLeft);
  f("ConveyorRight", ConveyorRight);
  f("PhotoSearchingForCode", PhotoSearchingForCode);
  f("InventoryTabSelected", InventoryTabSelected), f("ObjectSounds", ObjectSounds);
}

// An empty effect, a missing VezaraVeved and a play that yields no source all end in -1, so
// callers need not tell these cases apart.
int JelliesAudioHubGame::Play(const Effect& sound, float pitch) {
  if (!sound || !VezaraVeved::Instance()) return -1;
  const Source source = VezaraVeved::Instance()->PlayEffect(sound, 1, pitch);
  return source ? source->PlayID : -1;
}

int JelliesAudioHubGame::Play(Effect JelliesAudioHubGame::*sound, float pitch) {
  // The instance is tested first, because applying the member pointer to a null instance would be
  // undefined behaviour.
  return Instance() ? Play(Instance()->*sound, pitch) : -1;
}

void JelliesAudioHubGame::PlayObject(const std::string& name) {
  if (!Instance()) return;
  // The search goes on after a match: entries that share a name are all played, and an unknown
  // name plays nothing.
  for (const NamedSound& sound : Instance()->ObjectSounds)
    if (sound.name == name) Play(sound.sound);
}

// The source that PlayLoop returns is written back through the reference, so the caller has to
// keep one Source for each loop it holds and pass that same one in every frame. Without a hub or
// VezaraVeved the source stays as it was.
void JelliesAudioHubGame::KeepPlaying(Loop JelliesAudioHubGame::*loop, Source& source) {
  if (Instance() && VezaraVeved::Instance())
    source = VezaraVeved::Instance()->PlayLoop(Instance()->*loop, source);
}

float JelliesAudioHubGame::LengthOf(const Effect& sound) {
  // Only the clip at index 0 is measured. An empty effect or a missing clip counts as 0 seconds.
  const Ref<AudioClip> clip = sound ? sound->GetClipByIndex(0) : nullptr;
  return clip ? clip->Length() : 0;
}

int32_t JelliesAudioHubGame::GetSoundIdFromName(std::string_view name) {
  // The number comes from the name alone and no table is asked, so a name that belongs to no
  // effect gets a number too.
  return HashCode::StringToHash(name);
}

Ref<SAEffect> JelliesAudioHubGame::GetSoundEffectFromId(int32_t id) const {
  // Names are hashed anew on each call until one fits, so a late entry costs more than an early
  // one. If two names had the same hash, the earlier entry would win. An unknown number is logged
  // and gives null, which Play answers with -1.
  for (const auto& [name, sound] : Effects())
    if (GetSoundIdFromName(name) == id) return this->*sound;
  Log::Error("Unable to find SAEffect in lookup table.");
  return nullptr;
}

void JelliesAudioHubWorldSelect::Fields(FieldVisitor& f) {
  f("PlayButton", PlayButton), f("SelectWorld", SelectWorld), f("ToggleDeleteOn", ToggleDeleteOn);
  f("ToggleDeleteOff", ToggleDeleteOff), f("DeleteWarning", DeleteWarning), f("DeleteWorld", DeleteWorld);
  f("NextPage", NextPage), f("BackButton", BackButton);
}

float JelliesAudioHubWorldSelect::Play(Effect JelliesAudioHubWorldSelect::*sound) {
  // The test is for less than 0, since a play numbered 0 counts as heard.
  if (!Instance() || JelliesAudioHubGame::Play(Instance()->*sound) < 0) return 0;
  return JelliesAudioHubGame::LengthOf(Instance()->*sound);
}

}  // namespace Jiggum
