#include "engine/core/Type.h"
#include "modules/Tracklet/system/Entry.h"
#include "modules/Tracklet/system/TouchManager.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<ContentInfo>("Tracklet.ContentInfo");
  Types::Add<MainSceneController>("Tracklet.MainSceneController");
  Types::Add<SceneBeforeContentHandler>("Tracklet.SceneBeforeContentHandler");
  Types::Add<ProjectNavigator>("Tracklet.ProjectNavigator");
  Types::Add<TouchManager>("Tracklet.TouchManager");
}

}  // namespace Tracklet
