#include "engine/core/Type.h"
#include "modules/Critterdoc/systems/ClinicMusic.h"
#include "modules/Critterdoc/systems/GUI_Controller.h"
#include "modules/Critterdoc/systems/Game_Controller.h"
#include "modules/Critterdoc/systems/PauseHandler.h"
#include "modules/Critterdoc/systems/SceneParts.h"
#include "modules/Critterdoc/systems/SpriteAnimsHelper.h"
#include "modules/Critterdoc/systems/VirtualTouch.h"
#include "modules/Critterdoc/systems/Visit.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<ContentInfo>("Critterdoc.ContentInfo");
  Types::Add<IntroSceneController>("Critterdoc.IntroSceneController");
  Types::Add<Intro>("Critterdoc.Intro");
  Types::Add<MainSceneStarter>("Critterdoc.MainSceneStarter");
  Types::Add<Game_Controller>("Critterdoc.Game_Controller");
  Types::Add<GUI_Controller>("Critterdoc.GUI_Controller");
  Types::Add<ClinicMusic>("Critterdoc.ClinicMusic");
  Types::Add<PauseHandler>("Critterdoc.PauseHandler");
  Types::Add<VirtualTouch>("Critterdoc.VirtualTouch");
  Types::Add<Moods>("Critterdoc.Moods");
  Types::Add<SpriteAnimsHelper>("Critterdoc.SpriteAnimsHelper");
  Types::Add<ChangeColorOfMat>("Critterdoc.ChangeColorOfMat");
  Types::Add<ClockBehaviour>("Critterdoc.ClockBehaviour");
  Types::Add<MakePixelPerfectStandalone>("Critterdoc.MakePixelPerfectStandalone");
  Types::Add<RemoveIfNotVisible>("Critterdoc.RemoveIfNotVisible");
  Types::Add<SetDHPos2Cam>("Critterdoc.SetDHPos2Cam");
  Types::Add<LoaderAnim>("Critterdoc.LoaderAnim");
  Types::Add<ShapeByPlace>("Critterdoc.ShapeByPlace");
  Types::Add<PlaySoundAnimEvent>("Critterdoc.PlaySoundAnimEvent");
}

}  // namespace Critterdoc
