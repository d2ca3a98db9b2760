#include "engine/core/Type.h"
#include "modules/Critterdoc/buttons/GUI_Buttons.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/heal/Heal_Cat.h"
#include "modules/Critterdoc/heal/Heal_Dog.h"
#include "modules/Critterdoc/heal/Heal_Duva.h"
#include "modules/Critterdoc/heal/Heal_Grodilainen.h"
#include "modules/Critterdoc/heal/Heal_Kanarie.h"
#include "modules/Critterdoc/heal/Heal_Kanin.h"
#include "modules/Critterdoc/heal/Heal_Leguan.h"
#include "modules/Critterdoc/heal/Heal_Marsvin.h"
#include "modules/Critterdoc/heal/Heal_Mus.h"
#include "modules/Critterdoc/heal/Heal_Snakey.h"
#include "modules/Critterdoc/heal/Heal_Snigel.h"
#include "modules/Critterdoc/heal/Heal_Spider.h"
#include "modules/Critterdoc/heal/Heal_Turtle.h"
#include "modules/Critterdoc/heal/Heal_Undulat.h"
#include "modules/Critterdoc/heal/Heal_Worm.h"
#include "modules/Critterdoc/select/CharacterSelect_Camera.h"
#include "modules/Critterdoc/select/CharacterSelect_Character.h"
#include "modules/Critterdoc/select/RoomParts.h"
#include "modules/Critterdoc/systems/PauseHandler.h"
#include "modules/Critterdoc/systems/SceneParts.h"
#include "modules/Critterdoc/systems/Visit.h"
#include "modules/Critterdoc/tools/Flask.h"
#include "modules/Critterdoc/tools/GrabJoint.h"
#include "modules/Critterdoc/tools/Toothbrush.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<ContentInfo>("Critterdoc.ContentInfo");
  Types::Add<IntroSceneController>("Critterdoc.IntroSceneController");
  Types::Add<MainSceneStarter>("Critterdoc.MainSceneStarter");
  Types::Add<Game_Controller>("Critterdoc.Game_Controller");
  Types::Add<GUI_Controller>("Critterdoc.GUI_Controller");
  Types::Add<ClinicMusic>("Critterdoc.ClinicMusic");
  Types::Add<PauseHandler>("Critterdoc.PauseHandler");
  Types::Add<VirtualTouch>("Critterdoc.VirtualTouch");
  Types::Add<SpriteAnimsHelper>("Critterdoc.SpriteAnimsHelper");
  Types::Add<ChangeColorOfMat>("Critterdoc.ChangeColorOfMat");
  Types::Add<ClockBehaviour>("Critterdoc.ClockBehaviour");
  Types::Add<MakePixelPerfectStandalone>("Critterdoc.MakePixelPerfectStandalone");
  Types::Add<RemoveIfNotVisible>("Critterdoc.RemoveIfNotVisible");
  Types::Add<SetDHPos2Cam>("Critterdoc.SetDHPos2Cam");
  Types::Add<LoaderAnim>("Critterdoc.LoaderAnim");
  Types::Add<PlaySoundAnimEvent>("Critterdoc.PlaySoundAnimEvent");

  Types::Add<GUI_BasicObject>("Critterdoc.GUI_BasicObject");
  Types::Add<GUI_Button_Home>("Critterdoc.GUI_Button_Home");
  Types::Add<GUI_Button_Back>("Critterdoc.GUI_Button_Back");
  Types::Add<GUI_Button_Play>("Critterdoc.GUI_Button_Play");
  Types::Add<GUI_Button_Reset>("Critterdoc.GUI_Button_Reset");
  Types::Add<UIDisabler>("Critterdoc.UIDisabler");

  Types::Add<CharacterSelect_Camera>("Critterdoc.CharacterSelect_Camera");
  Types::Add<CharacterSelect_Character>("Critterdoc.CharacterSelect_Character");
  Types::Add<CharacterSelect_RoomParallax>("Critterdoc.CharacterSelect_RoomParallax");
  Types::Add<CharacterSelect_Scene>("Critterdoc.CharacterSelect_Scene");
  Types::Add<animationOffset>("Critterdoc.animationOffset");

  Types::Add<Bone>("Critterdoc.Bone");
  Types::Add<Bubble>("Critterdoc.Bubble");
  Types::Add<Bug>("Critterdoc.Bug");
  Types::Add<Burken>("Critterdoc.Burken");
  Types::Add<CollisionSoundEvent>("Critterdoc.CollisionSoundEvent");
  Types::Add<Cotton>("Critterdoc.Cotton");
  Types::Add<CreamTube>("Critterdoc.CreamTube");
  Types::Add<DirtSpots>("Critterdoc.DirtSpots");
  Types::Add<DragDropObject>("Critterdoc.DragDropObject");
  Types::Add<Drop>("Critterdoc.Drop");
  Types::Add<EggPiece>("Critterdoc.EggPiece");
  Types::Add<Eye>("Critterdoc.Eye");
  Types::Add<Flask>("Critterdoc.Flask");
  Types::Add<FlaskNew>("Critterdoc.FlaskNew");
  Types::Add<FoodFly>("Critterdoc.FoodFly");
  Types::Add<FootAnimEvents>("Critterdoc.FootAnimEvents");
  Types::Add<FrogCream>("Critterdoc.FrogCream");
  Types::Add<FrogSpot>("Critterdoc.FrogSpot");
  Types::Add<GrabJoint>("Critterdoc.GrabJoint");
  Types::Add<JunkBetweenTeeth>("Critterdoc.JunkBetweenTeeth");
  Types::Add<LeguanFly>("Critterdoc.LeguanFly");
  Types::Add<PushAway2D>("Critterdoc.PushAway2D");
  Types::Add<ScrubObject>("Critterdoc.ScrubObject");
  Types::Add<ScrubObject_LegacyAnimations>("Critterdoc.ScrubObject_LegacyAnimations");
  Types::Add<ScrubObject_SpriteAnim>("Critterdoc.ScrubObject_SpriteAnim");
  Types::Add<Snailworm>("Critterdoc.Snailworm");
  Types::Add<ToothPasteButton>("Critterdoc.ToothPasteButton");
  Types::Add<Toothbrush>("Critterdoc.Toothbrush");
  Types::Add<TurtleFoot>("Critterdoc.TurtleFoot");
  Types::Add<Wound>("Critterdoc.Wound");

  Types::Add<Heal_Cat>("Critterdoc.Heal_Cat");
  Types::Add<Heal_Dog>("Critterdoc.Heal_Dog");
  Types::Add<Heal_Duva>("Critterdoc.Heal_Duva");
  Types::Add<Heal_Grodilainen>("Critterdoc.Heal_Grodilainen");
  Types::Add<Heal_Kanarie>("Critterdoc.Heal_Kanarie");
  Types::Add<Heal_Kanin>("Critterdoc.Heal_Kanin");
  Types::Add<Heal_Leguan>("Critterdoc.Heal_Leguan");
  Types::Add<Heal_Marsvin>("Critterdoc.Heal_Marsvin");
  Types::Add<Heal_Mus>("Critterdoc.Heal_Mus");
  Types::Add<Heal_Snakey>("Critterdoc.Heal_Snakey");
  Types::Add<Heal_Snigel>("Critterdoc.Heal_Snigel");
  Types::Add<Heal_Spider>("Critterdoc.Heal_Spider");
  Types::Add<Heal_Turtle>("Critterdoc.Heal_Turtle");
  Types::Add<Heal_Undulat>("Critterdoc.Heal_Undulat");
  Types::Add<Heal_Worm>("Critterdoc.Heal_Worm");

  Types::Add<Feed_Animal>("Critterdoc.Feed_Animal");
  Types::Add<Feed_Scene>("Critterdoc.Feed_Scene");
  Types::Add<Food>("Critterdoc.Food");
  Types::Add<MouthScript>("Critterdoc.MouthScript");
}

}  // namespace Critterdoc
