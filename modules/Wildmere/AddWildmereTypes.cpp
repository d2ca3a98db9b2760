/*
 * Registers the Wildmere classes with the engine's type registry, each under a written-out name
 * with the module in front. AddTypes is a plain function, so nothing here is registered until
 * somebody calls it, and looking up one of these names through the registry can only succeed after
 * that.
 */
#include "modules/Wildmere/AddWildmereTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/AnimationSoundFx.h"
#include "modules/Wildmere/animals/BeaverBehaviour.h"
#include "modules/Wildmere/animals/FlyerBehaviour.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/camera/OverViewCameraController.h"
#include "modules/Wildmere/camera/ZoomViewCameraController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/habitat/BioGrid.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/light/Ambience.h"
#include "modules/Wildmere/system/LoaderController.h"

using engine::Types;

namespace Wildmere {

// Adds nothing to its base. It gives this module a type of its own, so that the bundle information
// can be registered as Wildmere.ContentInfo.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

// The template argument is the class and the string is the name it is registered by. The two are
// independent: renaming a class leaves the string as it is, while changing a string changes what a
// lookup has to ask for. A new class needs its header above and a line here.
void AddTypes() {
  Types::Add<ContentInfo>("Wildmere.ContentInfo");
  Types::Add<LoaderController>("Wildmere.LoaderController");
  Types::Add<NatureController>("Wildmere.NatureController");
  Types::Add<NatureSegment>("Wildmere.NatureSegment");
  Types::Add<NatureObject>("Wildmere.NatureObject");
  Types::Add<TreeBrush>("Wildmere.TreeBrush");
  Types::Add<TreeController>("Wildmere.TreeController");
  Types::Add<SubFoilageObject>("Wildmere.SubFoilageObject");
  Types::Add<SubFoilageHabitat>("Wildmere.SubFoilageHabitat");
  Types::Add<SubFoilageController>("Wildmere.SubFoilageController");
  Types::Add<AnimalPopulation>("Wildmere.AnimalPopulation");
  Types::Add<BioGrid>("Wildmere.BioGrid");
  Types::Add<AnimalController>("Wildmere.AnimalController");
  Types::Add<AnimationSoundFx>("Wildmere.AnimationSoundFx");
  Types::Add<AnimalGameObject>("Wildmere.AnimalGameObject");
  Types::Add<Movement>("Wildmere.Movement");
  Types::Add<TerrestrialBehaviour>("Wildmere.TerrestrialBehaviour");
  Types::Add<BeaverBehaviour>("Wildmere.BeaverBehaviour");
  Types::Add<FlyerBehaviour>("Wildmere.FlyerBehaviour");
  Types::Add<FoodGameObject>("Wildmere.FoodGameObject");
  Types::Add<FoodInventoryController>("Wildmere.FoodInventoryController");

  // The prefix matters for common names such as this one: Tracklet has a CameraController, too.
  Types::Add<CameraController>("Wildmere.CameraController");
  Types::Add<OverViewCameraController>("Wildmere.OverViewCameraController");
  Types::Add<ZoomViewCameraController>("Wildmere.ZoomViewCameraController");
  Types::Add<CameraRotation>("Wildmere.CameraRotation");
  Types::Add<LightSet>("Wildmere.LightSet");
  Types::Add<LightController>("Wildmere.LightController");
  Types::Add<Ambience>("Wildmere.Ambience");
  Types::Add<AudioHub>("Wildmere.AudioHub");
  Types::Add<Effects>("Wildmere.Effects");
  Types::Add<AnimalTrail>("Wildmere.AnimalTrail");
  // The one entry whose string differs from its class: Popup goes by AnimalPopup. Asking for
  // Wildmere.Popup does not lead to this entry.
  Types::Add<Popup>("Wildmere.AnimalPopup");
  Types::Add<PopupPool>("Wildmere.PopupPool");

  Types::Add<ToolController>("Wildmere.ToolController");
  Types::Add<RaiseTool>("Wildmere.RaiseTool");
  Types::Add<TreeTool>("Wildmere.TreeTool");
  Types::Add<RemoveTreeTool>("Wildmere.RemoveTreeTool");
  Types::Add<ZoomTool>("Wildmere.ZoomTool");
  Types::Add<FoodTool>("Wildmere.FoodTool");
  Types::Add<CameraTool>("Wildmere.CameraTool");
  Types::Add<GuiController>("Wildmere.GuiController");
  Types::Add<GuiElement>("Wildmere.GuiElement");
  Types::Add<BarButton>("Wildmere.BarButton");
  Types::Add<OverViewToolBar>("Wildmere.OverViewToolBar");
  Types::Add<TreeBar>("Wildmere.TreeBar");
  Types::Add<FoodBar>("Wildmere.FoodBar");
  Types::Add<MagnifyingGlass>("Wildmere.MagnifyingGlass");
  Types::Add<LogoController>("Wildmere.LogoController");
}

}  // namespace Wildmere
