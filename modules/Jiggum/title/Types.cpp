/*
 * Hands the title's components to Types::Add; WorldSelectController is not among them: WorldSelect
 * holds it as a member and sets it up with InitSubComponent.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/title/MusicBeats.h"
#include "modules/Jiggum/title/StartScreen.h"
#include "modules/Jiggum/title/WorldGrid.h"
#include "modules/Jiggum/title/WorldSelect.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<WorldSelect, WorldSelectCamera, CrossPromo, PlayButton, WorldGrid, WorldGridCell,
             WorldPageButton, DeleteModeToggleButton, WorldGridHomeButton, StartScreen,
             PhotoImportTutorialButton, MusicBeats, BeatButton>();
}

}  // namespace Jiggum
