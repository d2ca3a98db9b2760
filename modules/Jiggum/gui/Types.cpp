#include "engine/core/Type.h"
#include "modules/Jiggum/gui/CharacterControl.h"
#include "modules/Jiggum/gui/GuiScrollBall.h"
#include "modules/Jiggum/gui/MusicBeats.h"
#include "modules/Jiggum/gui/PictureGrid.h"
#include "modules/Jiggum/gui/StartScreen.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<CharacterControl>("Jiggum.CharacterControl");
  Types::Add<GuiScrollBall>("Jiggum.GuiScrollBall");
  Types::Add<PictureGrid>("Jiggum.PictureGrid");
  Types::Add<StartScreen>("Jiggum.StartScreen");
  Types::Add<MusicBeats>("Jiggum.MusicBeats");
  Types::Add<BeatButton>("Jiggum.BeatButton");
}

}  // namespace Jiggum
