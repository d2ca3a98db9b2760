#pragma once
// The sounds of the play scene, by the moment at which they are heard:
//   using Hub = JelliesAudioHubGame;
//   Hub::Play(&Hub::JellyPlace);
#include "modules/Jiggum/game/Master.h"
#include "toolkit/sound/VezaraVeved.h"

namespace Jiggum {

using Toolkit::SAEffect;
using Toolkit::SALoop;

// What a kind of thing sounds like when it is used.
struct NamedSound {
  std::string name;
  engine::Ref<SAEffect> sound;
  void Fields(engine::FieldVisitor& f) { f("name", name), f("sound", sound); }
};

class JelliesAudioHubGame : public SingleMasterBehaviour<JelliesAudioHubGame> {
 public:
  using Source = engine::Ref<Toolkit::SASource>;
  using Effect = engine::Ref<SAEffect>;
  using Loop = engine::Ref<SALoop>;
  void Fields(engine::FieldVisitor& f) override;

  Effect CharacterSelectButton, CharacterSelected, JumpButtonDown, JumpButtonUp, MoveButtonDown, MoveButtonUp,
      BackButton, CameraShutter, CameraSelectButton, CameraPhotoPutAway, MyBrixelButton, ZoomInButton,
      ZoomOutButton, PaintToolButton, PaintToolPaintJelly, PaintToolNote, PaintToolChangeColor,
      EraseToolButton, ReleaseEraseTool, EraserEatsJelly, OpenInventory, CloseInventory,
      SelectItemInInventory, PickUpItemFromInventory, PickUpJellyFromInventory, JellyPlace, JellyWakeUp,
      JellyGrab, JellyConnect, JellyDelete, JellyMerge, JellyTransformToObject, CrumblingJellyCracks,
      CrumblingJellyDissolves, CrumblingJellyReappears, StickingOnStickyJelly, ReleasedFromStickyJelly,
      BounceOnBouncyJelly, BounceOnSuperBouncyJelly, EnterTransportJelly, BounceInTransportJelly,
      ExitTransportJelly, FootstepsOnGrass, EnteringWater, ExitingWater, PlaceObject, DeleteObject,
      PlaceMovingPlatform, PickUpMovingPlatform, BrakeMovingPlatform, DoorIconAppears, DoorIconDisappears,
      DoorOpens, EnterDoor, PhotoSearchFailed, PhotoSearchSucceeded, PhotoPlaced, PlacementFrameAppears;
  Loop EraserMoves, MoveScrollBall, BrakeScrollBall, MagicJellyLoop, MoveInTransportJelly, MovingThroughWater,
      WaitingForMerge, FuseBurns, ConveyorLeft, ConveyorRight, PhotoSearchingForCode;
  std::vector<Effect> InventoryTabSelected;  // one a tab
  std::vector<NamedSound> ObjectSounds;

  // Nothing is heard outside the play scene. The number of the play, or -1.
  static int Play(Effect JelliesAudioHubGame::*sound, float pitch = Toolkit::kOwnPitch);
  static int Play(const Effect& sound, float pitch = Toolkit::kOwnPitch);
  static void PlayObject(const std::string& name);
  // Every frame, with the source that it gave before.
  static void KeepPlaying(Loop JelliesAudioHubGame::*loop, Source& source);
  static float LengthOf(const Effect& sound);  // seconds

  // Saved worlds know a sound by this number.
  static int32_t GetSoundIdFromName(std::string_view name);
  Effect GetSoundEffectFromId(int32_t id) const;

 private:
  std::vector<std::pair<const char*, Effect JelliesAudioHubGame::*>> Effects() const;
};

// The sounds of the worlds' grid and of the title.
class JelliesAudioHubWorldSelect : public SingleMasterBehaviour<JelliesAudioHubWorldSelect> {
 public:
  using Effect = engine::Ref<SAEffect>;
  void Fields(engine::FieldVisitor& f) override;
  Effect PlayButton, SelectWorld, ToggleDeleteOn, ToggleDeleteOff, DeleteWarning, DeleteWorld, NextPage,
      BackButton;
  static float Play(Effect JelliesAudioHubWorldSelect::*sound);  // how long it is; 0 when nothing is heard
};

}  // namespace Jiggum
