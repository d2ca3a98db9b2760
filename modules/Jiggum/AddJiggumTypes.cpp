/*
 * Registers the module's types under full names such as "Jiggum.Game", the text by which they can
 * be looked up. The names are written out by hand, so renaming a class here doesn't change its
 * registered name.
 */
#include "modules/Jiggum/AddJiggumTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Jiggum/Game.h"
#include "modules/Jiggum/gui/MusicBeats.h"
#include "modules/Jiggum/gui/StartScreen.h"

using engine::Types;

namespace Jiggum {

// Adds nothing to its base, but gives the module its own type to register.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Jiggum.ContentInfo");
  Types::Add<Game>("Jiggum.Game");
  Types::Add<CharacterControl>("Jiggum.CharacterControl");
  Types::Add<GuiScrollBall>("Jiggum.GuiScrollBall");
  Types::Add<PictureGrid>("Jiggum.PictureGrid");
  Types::Add<PhotoBooth>("Jiggum.PhotoBooth");
  Types::Add<PremadeWorld>("Jiggum.PremadeWorld");
  Types::Add<StartScreen>("Jiggum.StartScreen");
  Types::Add<MusicBeats>("Jiggum.MusicBeats");
  Types::Add<BeatButton>("Jiggum.BeatButton");
}

}  // namespace Jiggum
