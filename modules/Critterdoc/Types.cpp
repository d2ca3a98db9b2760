#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Critterdoc/CharacterSelect.h"
#include "modules/Critterdoc/DirtSpots.h"
#include "modules/Critterdoc/Feeding.h"
#include "modules/Critterdoc/Flyers.h"
#include "modules/Critterdoc/Game_Controller.h"
#include "modules/Critterdoc/Heal_Game.h"
#include "modules/Critterdoc/Puppet.h"
#include "modules/Critterdoc/Spark.h"
#include "modules/Critterdoc/Tools.h"
#include "modules/Critterdoc/Turns.h"
#include "modules/Critterdoc/VirtualTouch.h"

using engine::Types;

namespace Critterdoc {

// It is played upright. Every visit begins with new patients.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override {
    AssetBundlesContentInfo::OnWillActivateContent();
    VornaletApp::PortraitAppHelper::TransitionIntoPortraitApp();
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    VornaletApp::PortraitAppHelper::TransitionOutOfPortraitApp();
    Game_Controller::CleanUpGame();
  }
};

TYPES {
  Types::Add<ContentInfo>("Critterdoc.ContentInfo");
  Types::Add<Game_Controller>("Critterdoc.Game_Controller");
  Types::Add<VirtualTouch>("Critterdoc.VirtualTouch");
  Types::Add<Puppet>("Critterdoc.Puppet");
  Types::Add<CharacterSelect_Camera>("Critterdoc.CharacterSelect_Camera");
  Types::Add<CharacterSelect_Character>("Critterdoc.CharacterSelect_Character");
  Types::Add<CharacterSelect_Scene>("Critterdoc.CharacterSelect_Scene");
  Types::Add<DragDropObject>("Critterdoc.DragDropObject");
  Types::Add<Bubble>("Critterdoc.Bubble");
  Types::Add<LeguanFly>("Critterdoc.LeguanFly");
  Types::Add<TurnOver>("Critterdoc.TurnOver");
  Types::Add<Knot>("Critterdoc.Knot");
  Types::Add<DirtSpots>("Critterdoc.DirtSpots");
  Types::Add<Cotton>("Critterdoc.Cotton");
  Types::Add<FlaskNew>("Critterdoc.FlaskNew");
  Types::Add<Heal_Game>("Critterdoc.Heal_Game");
  Types::Add<Tummy>("Critterdoc.Tummy");
  Types::Add<Spark>("Critterdoc.Spark");
  Types::Add<Food>("Critterdoc.Food");
  Types::Add<Feed_Scene>("Critterdoc.Feed_Scene");
}

}  // namespace Critterdoc
