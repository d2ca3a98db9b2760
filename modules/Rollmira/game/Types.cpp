#include "engine/core/Type.h"
#include "modules/Rollmira/game/CameraManager.h"
#include "modules/Rollmira/game/GUIManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/ParticleEffectsManager.h"
#include "modules/Rollmira/game/Tappable.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<Game>("Rollmira.Game");
  Types::Add<CameraManager>("Rollmira.CameraManager");
  Types::Add<GUIManager>("Rollmira.GUIManager");
  Types::Add<ParticleEffectsManager>("Rollmira.ParticleEffectsManager");
  Types::Add<Tappable>("Rollmira.Tappable");
}

}  // namespace Rollmira
