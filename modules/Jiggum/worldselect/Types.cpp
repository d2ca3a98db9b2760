/*
 * Registers the components of the world selection, the title screen and the music beats with the
 * engine, in a single list.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/worldselect/MusicBeats.h"
#include "modules/Jiggum/worldselect/WorldSelect.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<WorldSelect, WorldSelectCamera, CrossPromo, PlayButton, WorldGrid, WorldGridCell,
             WorldPageButton, DeleteModeToggleButton, WorldGridHomeButton, StartScreen,
             PhotoImportTutorialButton, MusicBeats, BeatButton>();
}

}  // namespace Jiggum
