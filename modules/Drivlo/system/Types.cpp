#include "engine/core/Type.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/system/SceneComponents.h"
#include "modules/Drivlo/system/SystemSettings.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<ContentInfo>("Drivlo.ContentInfo");
  Types::Add<VornaSceneController>("Drivlo.VornaSceneController");
  Types::Add<PortingSceneTransition>("Drivlo.PortingSceneTransition");
  Types::Add<QVIntro>("Drivlo.QVIntro");
  Types::Add<QVGameSettings>("Drivlo.QVGameSettings");
  Types::Add<QVPreloadObjects>("Drivlo.QVPreloadObjects");
  Types::Add<QVSystemSettings>("Drivlo.QVSystemSettings");
  Types::Add<UISynchronizer>("Drivlo.UISynchronizer");
  Types::Add<ButtonRotator>("Drivlo.ButtonRotator");
  Types::Add<AlwaysFaceForward>("Drivlo.AlwaysFaceForward");
  Types::Add<AnimLoop>("Drivlo.AnimLoop");
  Types::Add<AutoKillParticle>("Drivlo.AutoKillParticle");
}

}  // namespace Drivlo
