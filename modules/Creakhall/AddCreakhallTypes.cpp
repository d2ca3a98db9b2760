/*
 * Tells the engine's type registry about the classes of Creakhall, each under "Creakhall."
 * followed by the class name. The work sits in an ordinary function, not in a TYPES block, so it
 * is done when AddTypes is called. The entries stand in loose groups, roughly by the part of the
 * house they serve, and a few stand away from where their names suggest. A new class needs its
 * header above and a line in the function.
 */
#include "modules/Creakhall/AddCreakhallTypes.h"

#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/elevator/BasementElevator.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/corridors/LaboratoryCorridor.h"
#include "modules/Creakhall/corridors/StarCorridor.h"
#include "modules/Creakhall/doors/ElevatorIndicator.h"
#include "modules/Creakhall/dragging/TouchController.h"
#include "modules/Creakhall/effects/JiggleBone.h"
#include "modules/Creakhall/effects/ShadowManager.h"
#include "modules/Creakhall/effects/StickyParticles.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LoadingScreen.h"
#include "modules/Creakhall/house/SceneGUI.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/lobby/BasementElevatorLobbyDoor.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/lobby/LobbyClock.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/props/Lurker.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/sounds/AudioController.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/title/TitleScene.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/cube/KnockCube.h"
#include "modules/Creakhall/topfloor/cube/RythmCube.h"
#include "modules/Creakhall/topfloor/cube/UnfoldCube.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using engine::Types;

namespace Creakhall {

// The compiler checks the class between the angle brackets but not the string. A slip in a string
// still builds and registers the class under the wrong name, so change both with care. When a
// class is renamed, its string can stay for whatever refers to it by that name.
void AddTypes() {
  // Names without a namespace are looked up in Creakhall first. The prefix in the string does the
  // same for the registry: it keeps short names such as Game, Room or Door apart from equal ones
  // elsewhere.
  Types::Add<ContentInfo>("Creakhall.ContentInfo");
  Types::Add<MainSceneController>("Creakhall.MainSceneController");
  Types::Add<IntroController>("Creakhall.IntroController");
  Types::Add<GameController>("Creakhall.GameController");
  Types::Add<Game>("Creakhall.Game");
  Types::Add<LevelData>("Creakhall.LevelData");
  Types::Add<LevelManager>("Creakhall.LevelManager");
  Types::Add<LevelLoaderCollider>("Creakhall.LevelLoaderCollider");
  Types::Add<LoadingScreen>("Creakhall.LoadingScreen");
  Types::Add<OverlayGUI>("Creakhall.OverlayGUI");
  Types::Add<SceneGUI>("Creakhall.SceneGUI");
  Types::Add<Room>("Creakhall.Room");
  Types::Add<Corridor>("Creakhall.Corridor");
  Types::Add<AchievementObject>("Creakhall.AchievementObject");

  // Each kind of door has its own entry. Adding Door registers just Door, because a template sees
  // only the type it is given and can't find the classes related to it.
  Types::Add<Door>("Creakhall.Door");
  Types::Add<SlidingDoor>("Creakhall.SlidingDoor");
  Types::Add<ElevatorDoor>("Creakhall.ElevatorDoor");
  Types::Add<LevelLoadDoorOnOpen>("Creakhall.LevelLoadDoorOnOpen");
  Types::Add<DoorSqueaking>("Creakhall.DoorSqueaking");
  Types::Add<DoorSign>("Creakhall.DoorSign");

  // Stands apart from the elevator entries of the basement further down; its header comes from the
  // doors folder.
  Types::Add<ElevatorIndicator>("Creakhall.ElevatorIndicator");

  Types::Add<ShadowManager>("Creakhall.ShadowManager");
  Types::Add<SimpleShadow>("Creakhall.SimpleShadow");
  Types::Add<StickyParticles>("Creakhall.StickyParticles");
  Types::Add<StickyOnShurikenCollision>("Creakhall.StickyOnShurikenCollision");
  Types::Add<JiggleBone>("Creakhall.JiggleBone");
  // Such plain names are the likeliest to occur elsewhere too, so the prefix matters most here.
  Types::Add<Rotate>("Creakhall.Rotate");
  Types::Add<Blinking>("Creakhall.Blinking");

  Types::Add<Character>("Creakhall.Character");
  Types::Add<CharacterCamera>("Creakhall.CharacterCamera");
  Types::Add<MovementControllerRail>("Creakhall.MovementControllerRail");
  Types::Add<SplineValuesToCharacter>("Creakhall.SplineValuesToCharacter");
  // The rail entries belong next to the movement controller that is named after them. The longer
  // names begin with the shorter one, so search for the whole string with its quotes when looking
  // for Rail.
  Types::Add<Rail>("Creakhall.Rail");
  Types::Add<RailCameraPoint>("Creakhall.RailCameraPoint");
  Types::Add<RailConnectionPoint>("Creakhall.RailConnectionPoint");
  Types::Add<RailManager>("Creakhall.RailManager");
  Types::Add<CameraController>("Creakhall.CameraController");
  Types::Add<CameraTargetController>("Creakhall.CameraTargetController");

  Types::Add<SimplePlayInteractible>("Creakhall.SimplePlayInteractible");
  Types::Add<SimpleRotateInteractible>("Creakhall.SimpleRotateInteractible");
  Types::Add<SimpleTransformation>("Creakhall.SimpleTransformation");
  Types::Add<SimpleTriggerAnimation>("Creakhall.SimpleTriggerAnimation");
  Types::Add<SimpleTriggerInteractibleAnim>("Creakhall.SimpleTriggerInteractibleAnim");
  Types::Add<SimpleLurkerManager>("Creakhall.SimpleLurkerManager");
  Types::Add<SimpleLurker>("Creakhall.SimpleLurker");
  // The two names differ in a single character. Strings swapped between them would still compile,
  // and each class would be registered as the other.
  Types::Add<TouchController2D>("Creakhall.TouchController2D");
  Types::Add<TouchController3D>("Creakhall.TouchController3D");
  Types::Add<Monster>("Creakhall.Monster");

  // Not all audio hubs are in this group: those of the laboratory, the basement, its elevator, the
  // top floor and the cubes stand with their places below.
  Types::Add<SceneAudioHub>("Creakhall.SceneAudioHub");
  Types::Add<AudioHub>("Creakhall.AudioHub");
  Types::Add<LobbyAudioHub>("Creakhall.LobbyAudioHub");
  Types::Add<LabCorridorAudioHub>("Creakhall.LabCorridorAudioHub");
  Types::Add<TopFloorCorridorAudioHub>("Creakhall.TopFloorCorridorAudioHub");
  Types::Add<NoteSequence>("Creakhall.NoteSequence");
  Types::Add<MusicPlayer>("Creakhall.MusicPlayer");
  Types::Add<CorridorAudioController>("Creakhall.CorridorAudioController");
  Types::Add<MonsterRoomAudioController>("Creakhall.MonsterRoomAudioController");

  Types::Add<Lobby>("Creakhall.Lobby");
  Types::Add<EntranceDoorLobby>("Creakhall.EntranceDoorLobby");
  Types::Add<LobbyClock>("Creakhall.LobbyClock");
  // Grouped with the lobby, where its header lies too, and not with the basement's elevator.
  Types::Add<BasementElevatorLobbyDoor>("Creakhall.BasementElevatorLobbyDoor");
  Types::Add<WaveBobMovement>("Creakhall.WaveBobMovement");
  Types::Add<AchievementBlobBobAndBlink>("Creakhall.AchievementBlobBobAndBlink");

  Types::Add<TitleScene>("Creakhall.TitleScene");
  Types::Add<Logo>("Creakhall.Logo");
  Types::Add<TitleCamera>("Creakhall.TitleCamera");
  Types::Add<TitleEyes>("Creakhall.TitleEyes");
  Types::Add<TitleSceneHangingLight>("Creakhall.TitleSceneHangingLight");
  // The front doors are listed with the title scene, away from the other doors above.
  Types::Add<FrontDoor>("Creakhall.FrontDoor");
  Types::Add<FrontDoorSingle>("Creakhall.FrontDoorSingle");

  // This group mixes several places: flowers and the tree monster, the corridor of the top floor,
  // the laboratory and the kitchen. Look here as well before deciding that a class isn't
  // registered.
  Types::Add<JungleFlower>("Creakhall.JungleFlower");
  Types::Add<JungleFlowerManager>("Creakhall.JungleFlowerManager");
  Types::Add<TreeMonster>("Creakhall.TreeMonster");
  Types::Add<TreeMonsterAnimation>("Creakhall.TreeMonsterAnimation");
  // The corridor's types are here, while the top floor itself has the last group. The corridor's
  // audio hub is with the sounds above.
  Types::Add<TopFloorCorridor>("Creakhall.TopFloorCorridor");
  Types::Add<TopFloorCorridorFallingStar>("Creakhall.TopFloorCorridorFallingStar");
  Types::Add<TopFloorCorridorMoonCase>("Creakhall.TopFloorCorridorMoonCase");
  Types::Add<TopFloorCorridorMoonCaseMoon>("Creakhall.TopFloorCorridorMoonCaseMoon");
  Types::Add<TopFloorCorridorStarConstellation>("Creakhall.TopFloorCorridorStarConstellation");
  Types::Add<TopFloorCorridorStarScope>("Creakhall.TopFloorCorridorStarScope");
  // Data types are registered just as the others are; the call doesn't tell them apart.
  Types::Add<LabFluidData>("Creakhall.LabFluidData");
  Types::Add<LabFluidSpecialMixData>("Creakhall.LabFluidSpecialMixData");
  Types::Add<LabFluidDataHub>("Creakhall.LabFluidDataHub");
  Types::Add<LabAudioHub>("Creakhall.LabAudioHub");
  Types::Add<LabMonsterColorSetController>("Creakhall.LabMonsterColorSetController");
  Types::Add<LiquidBall>("Creakhall.LiquidBall");
  Types::Add<Flask>("Creakhall.Flask");
  Types::Add<LabIngredient>("Creakhall.LabIngredient");
  Types::Add<Vial>("Creakhall.Vial");
  Types::Add<LabIngredientContainer>("Creakhall.LabIngredientContainer");
  Types::Add<VialSpawner>("Creakhall.VialSpawner");
  Types::Add<MixPanel>("Creakhall.MixPanel");
  Types::Add<MixingButton>("Creakhall.MixingButton");
  Types::Add<LabFlaskReactionController>("Creakhall.LabFlaskReactionController");
  Types::Add<LabLightingController>("Creakhall.LabLightingController");
  Types::Add<Flash>("Creakhall.Flash");
  Types::Add<ShootableLiquidObject>("Creakhall.ShootableLiquidObject");
  Types::Add<ShootablePool>("Creakhall.ShootablePool");
  Types::Add<LiquidTubeConnector>("Creakhall.LiquidTubeConnector");
  Types::Add<SuctionTube>("Creakhall.SuctionTube");
  Types::Add<LabMonster>("Creakhall.LabMonster");
  Types::Add<MonsterFurCovering>("Creakhall.MonsterFurCovering");
  Types::Add<LabMixingController>("Creakhall.LabMixingController");
  // The kitchen's entry stands between those of the laboratory and is easily overlooked.
  Types::Add<KitchenPlay>("Creakhall.KitchenPlay");
  Types::Add<Laboratory>("Creakhall.Laboratory");

  // The basement and its elevator share this group, the elevator first.
  Types::Add<BasementElevator>("Creakhall.BasementElevator");
  Types::Add<BasementElevatorAudioController>("Creakhall.BasementElevatorAudioController");
  Types::Add<BasementElevatorAudioHub>("Creakhall.BasementElevatorAudioHub");
  Types::Add<BasementCameraController>("Creakhall.BasementCameraController");
  Types::Add<BasementElevatorEyes>("Creakhall.BasementElevatorEyes");
  Types::Add<BasementElevatorVisuals>("Creakhall.BasementElevatorVisuals");
  // Elevator and the entries after it lack "Basement" in their names, though they are listed with
  // it. ElevatorDoor is found with the doors.
  Types::Add<Elevator>("Creakhall.Elevator");
  // The string repeats the spelling of the class, double l included. Whatever looks the type up by
  // name has to use the same spelling.
  Types::Add<ElevatorControllBox>("Creakhall.ElevatorControllBox");
  Types::Add<ElevatorHinter>("Creakhall.ElevatorHinter");
  Types::Add<ElevatorShaft>("Creakhall.ElevatorShaft");
  Types::Add<Basement>("Creakhall.Basement");
  Types::Add<BasementAudioHub>("Creakhall.BasementAudioHub");
  Types::Add<BasementBackground>("Creakhall.BasementBackground");
  Types::Add<BasementCamera>("Creakhall.BasementCamera");
  Types::Add<BasementMonster>("Creakhall.BasementMonster");
  Types::Add<BasementSongSequencer>("Creakhall.BasementSongSequencer");
  Types::Add<BasementSpriteManager>("Creakhall.BasementSpriteManager");
  Types::Add<SongProgressionEffectObject>("Creakhall.SongProgressionEffectObject");
  Types::Add<TrackSwitcherBundle>("Creakhall.TrackSwitcherBundle");

  // Here the place is part of the class name, not a namespace, so it comes after the dot like the
  // rest of the name.
  Types::Add<TopFloor>("Creakhall.TopFloor");
  Types::Add<TopFloorWindow>("Creakhall.TopFloorWindow");
  Types::Add<TopFloorBackgroundColor>("Creakhall.TopFloorBackgroundColor");
  Types::Add<TopFloorParticlesHub>("Creakhall.TopFloorParticlesHub");
  Types::Add<TopFloorAudioHub>("Creakhall.TopFloorAudioHub");
  Types::Add<TopFloorFruitPotSoundFx>("Creakhall.TopFloorFruitPotSoundFx");
  Types::Add<TopFloorTeaMachineSoundFx>("Creakhall.TopFloorTeaMachineSoundFx");
  Types::Add<TopFloorMusicSequencer>("Creakhall.TopFloorMusicSequencer");
  Types::Add<TopFloorMagicObjectSelector>("Creakhall.TopFloorMagicObjectSelector");
  Types::Add<TopFloorEnterRoomRitual>("Creakhall.TopFloorEnterRoomRitual");
  Types::Add<TopFloorPlate>("Creakhall.TopFloorPlate");
  Types::Add<TopFloorPlateManager>("Creakhall.TopFloorPlateManager");
  Types::Add<TopFloorFoodManager>("Creakhall.TopFloorFoodManager");
  // The sequence's end is made up of several classes, and each needs its own line. Adding the
  // manager doesn't bring in the particles or the quad.
  Types::Add<TopFloorEndOfSequence>("Creakhall.TopFloorEndOfSequence");
  Types::Add<TopFloorEndOfSequenceManager>("Creakhall.TopFloorEndOfSequenceManager");
  Types::Add<TopFloorEndOfSequenceParticles>("Creakhall.TopFloorEndOfSequenceParticles");
  Types::Add<TopFloorEndOfSequenceFadingQuad>("Creakhall.TopFloorEndOfSequenceFadingQuad");
  Types::Add<TopFloorMonster>("Creakhall.TopFloorMonster");
  Types::Add<TopFloorMonsterManager>("Creakhall.TopFloorMonsterManager");
  Types::Add<TopFloorOrbitManager>("Creakhall.TopFloorOrbitManager");
  // The pot's parts are listed with it, but its sounds are with the audio entries above.
  Types::Add<TopFloorFruitPot>("Creakhall.TopFloorFruitPot");
  Types::Add<TopFloorFruit>("Creakhall.TopFloorFruit");
  Types::Add<TopFloorFruitPotObjectManager>("Creakhall.TopFloorFruitPotObjectManager");
  Types::Add<TopFloorFruitPotAstronomicalBody>("Creakhall.TopFloorFruitPotAstronomicalBody");
  Types::Add<TopFloorFruitPotCloud>("Creakhall.TopFloorFruitPotCloud");
  Types::Add<TopFloorTeaMachine>("Creakhall.TopFloorTeaMachine");
  // The cubes follow, each kind with an entry beside the general TopFloorCube. TopFloorFoodBase
  // stands among them and not with the food manager.
  Types::Add<TopFloorCubeAudioHub>("Creakhall.TopFloorCubeAudioHub");
  Types::Add<TopFloorCube>("Creakhall.TopFloorCube");
  Types::Add<TopFloorFoodBase>("Creakhall.TopFloorFoodBase");
  Types::Add<TopFloorInflateCube>("Creakhall.TopFloorInflateCube");
  Types::Add<TopFloorJumpCube>("Creakhall.TopFloorJumpCube");
  Types::Add<TopFloorUnfoldCube>("Creakhall.TopFloorUnfoldCube");
  // Spelled as the class is; the header and the string agree, so a change to one of them has to
  // reach the others.
  Types::Add<TopFloorRythmCube>("Creakhall.TopFloorRythmCube");
  Types::Add<TopFloorKnockCube>("Creakhall.TopFloorKnockCube");
  Types::Add<TopFloorGlass>("Creakhall.TopFloorGlass");
  Types::Add<TopFloorGlassManager>("Creakhall.TopFloorGlassManager");
}

}  // namespace Creakhall
