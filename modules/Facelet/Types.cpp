#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "modules/Facelet/BodyPart.h"
#include "modules/Facelet/Catalogue.h"
#include "modules/Facelet/CharacterAnimation.h"
#include "modules/Facelet/ColorSelectWheel.h"
#include "modules/Facelet/FacePart.h"
#include "modules/Facelet/MenuItem.h"
#include "modules/Facelet/MenuScene.h"
#include "modules/Facelet/StartCharacters.h"
#include "modules/Facelet/UserInteraction.h"

using engine::Types;

namespace Facelet {

// It is played upright. The back key is its own: it leads from a part to the whole doll.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override {
    AssetBundlesContentInfo::OnDidActivateContent();
    VornaletApp::BackButtonController::LeaveKeyToModule(true);
  }
  void OnWillActivateContent() override {
    AssetBundlesContentInfo::OnWillActivateContent();
    VornaletApp::PortraitAppHelper::TransitionIntoPortraitApp();
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    VornaletApp::PortraitAppHelper::TransitionOutOfPortraitApp();
    VornaletApp::BackButtonController::LeaveKeyToModule(false);
  }
};

TYPES {
  Types::Add<ContentInfo>("Facelet.ContentInfo");
  Types::Add<BodyPart>("Facelet.BodyPart");
  Types::Add<FacePart>("Facelet.FacePart");
  Types::Add<Catalogue>("Facelet.Catalogue");
  Types::Add<CharacterAnimation>("Facelet.CharacterAnimation");
  Types::Add<ColorSelectWheelMain>("Facelet.ColorSelectWheelMain");
  Types::Add<StartCharacters>("Facelet.StartCharacters");
  Types::Add<MenuScene>("Facelet.MenuScene");
  Types::Add<MenuItem>("Facelet.MenuItem");
  Types::Add<UserInteraction>("Facelet.UserInteraction");
}

}  // namespace Facelet
