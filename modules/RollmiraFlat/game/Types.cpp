/*
 * Registers the classes of the game folder with the engine, each under its full name.
 */
#include "engine/core/Type.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/GUIManager.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/game/Tappable.h"

using engine::Types;

namespace RollmiraFlat {

// Touchable isn't here: its TakeTouch is pure virtual, so only classes that derive from it can be
// created.
TYPES {
  Types::Add<Game>("RollmiraFlat.Game");
  Types::Add<CameraManager>("RollmiraFlat.CameraManager");
  Types::Add<GUIManager>("RollmiraFlat.GUIManager");
  Types::Add<ParticleEffectsManager>("RollmiraFlat.ParticleEffectsManager");
  Types::Add<Tappable>("RollmiraFlat.Tappable");
}

}  // namespace RollmiraFlat
