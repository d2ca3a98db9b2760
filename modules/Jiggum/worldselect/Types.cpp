#include "engine/core/Type.h"
#include "modules/Jiggum/worldselect/MusicBeats.h"
#include "modules/Jiggum/worldselect/WorldSelect.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<WorldSelect>("Jiggum.WorldSelect");
  Types::Add<WorldSelectCamera>("Jiggum.WorldSelectCamera");
  Types::Add<CrossPromo>("Jiggum.CrossPromo");
  Types::Add<PlayButton>("Jiggum.PlayButton");
  Types::Add<WorldGrid>("Jiggum.WorldGrid");
  Types::Add<WorldGridCell>("Jiggum.WorldGridCell");
  Types::Add<WorldPageButton>("Jiggum.WorldPageButton");
  Types::Add<DeleteModeToggleButton>("Jiggum.DeleteModeToggleButton");
  Types::Add<WorldGridHomeButton>("Jiggum.WorldGridHomeButton");
  Types::Add<StartScreen>("Jiggum.StartScreen");
  Types::Add<PhotoImportTutorialButton>("Jiggum.PhotoImportTutorialButton");
  Types::Add<MusicBeats>("Jiggum.MusicBeats");
  Types::Add<BeatButton>("Jiggum.BeatButton");
}

}  // namespace Jiggum
