#include "engine/core/Type.h"
#include "modules/Gizmoro/map/ObjectPool.h"
#include "modules/Gizmoro/map/Sounds.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/map/WorldSaver.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<ColorSettings>("Gizmoro.ColorSettings");
  Types::Add<ObjectPool>("Gizmoro.ObjectPool");
  Types::Add<WorldSaver>("Gizmoro.WorldSaver");
  Types::Add<World>("Gizmoro.World");
  Types::Add<InitWorld>("Gizmoro.InitWorld");
  Types::Add<UpdateColor>("Gizmoro.UpdateColor");
  Types::Add<MusicPlayer>("Gizmoro.MusicPlayer");
  Types::Add<MusicSync>("Gizmoro.MusicSync");
}

}  // namespace Gizmoro
