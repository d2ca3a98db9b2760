/*
 * Registers the types of the whole app by plain calls, layer by layer: first the engine's areas,
 * then framework, pictures, toolkit and app, and last the modules. Nothing is searched for, so a
 * new module needs both its include and its call in this list. There is no state here and no
 * result: whatever the calls record is kept elsewhere.
 */
#include "app/types/Types.h"

#include "app/BundleTypes.h"
#include "engine/animation/AddAnimationTypes.h"
#include "engine/audio/AddAudioTypes.h"
#include "engine/particles/AddParticleTypes.h"
#include "engine/physics2d/AddPhysics2DTypes.h"
#include "engine/physics3d/AddPhysics3DTypes.h"
#include "engine/render/AddRenderTypes.h"
#include "engine/text/AddTextTypes.h"
#include "engine/ui/AddUiTypes.h"
#include "engine/video/AddVideoTypes.h"
#include "framework/FrameworkTypes.h"
#include "modules/Creakhall/AddCreakhallTypes.h"
#include "modules/Critterdoc/AddCritterdocTypes.h"
#include "modules/Drivlo/AddDrivloTypes.h"
#include "modules/Facelet/AddFaceletTypes.h"
#include "modules/Gizmoro/AddGizmoroTypes.h"
#include "modules/Greenvat/AddGreenvatTypes.h"
#include "modules/Hushwick/AddHushwickTypes.h"
#include "modules/Jiggum/AddJiggumTypes.h"
#include "modules/Periodo/AddPeriodoTypes.h"
#include "modules/Rollmira/AddRollmiraTypes.h"
#include "modules/Simmerly/AddSimmerlyTypes.h"
#include "modules/Tracklet/AddTrackletTypes.h"
#include "modules/Wildmere/AddWildmereTypes.h"
#include "toolkit/AddToolkitTypes.h"
#include "toolkit/pictures/AddPictureTypes.h"

void AddAllTypes() {
  engine::AddRenderTypes();
  engine::AddAudioTypes();
  engine::AddVideoTypes();
  engine::AddTextTypes();
  engine::AddAnimationTypes();
  engine::AddParticleTypes();
  engine::AddPhysics2DTypes();
  engine::AddPhysics3DTypes();
  engine::AddUiTypes();
  AddFrameworkTypes();
  Pictures::AddPictureTypes();
  Toolkit::AddToolkitTypes();
  AddBundleTypes();
  // From here on the functions share the name AddTypes, and only the namespace tells them apart.
  // There are thirteen, one for each module header included above.
  Creakhall::AddTypes();
  Critterdoc::AddTypes();
  Drivlo::AddTypes();
  Facelet::AddTypes();
  Gizmoro::AddTypes();
  Greenvat::AddTypes();
  Hushwick::AddTypes();
  Jiggum::AddTypes();
  Periodo::AddTypes();
  Rollmira::AddTypes();
  Simmerly::AddTypes();
  Tracklet::AddTypes();
  Wildmere::AddTypes();
}
