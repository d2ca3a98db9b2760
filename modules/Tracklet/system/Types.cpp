#include "engine/core/Type.h"
#include "modules/Tracklet/system/Entry.h"
#include "modules/Tracklet/system/StartMenu.h"
#include "modules/Tracklet/system/TouchManager.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<ContentInfo>("Tracklet.ContentInfo");
  Types::Add<MainSceneController>("Tracklet.MainSceneController");
  Types::Add<SceneBeforeContentHandler>("Tracklet.SceneBeforeContentHandler");
  Types::Add<ProjectNavigator>("Tracklet.ProjectNavigator");
  Types::Add<GameSceneController>("Tracklet.GameSceneController");
  Types::Add<ManuelActivator>("Tracklet.ManuelActivator");
  Types::Add<IntroSceneController>("Tracklet.IntroSceneController");
  Types::Add<QVSystemSettings>("Tracklet.QVSystemSettings");
  Types::Add<StartMenuController>("Tracklet.StartMenuController");
  Types::Add<AndroidBackButton>("Tracklet.AndroidBackButton");
  Types::Add<TouchManager>("Tracklet.TouchManager");
}

}  // namespace Tracklet
