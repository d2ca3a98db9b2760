/*
 * Makes the toolkit's classes known to the engine by name, in one function that pairs each class
 * with a string. Nothing registers itself here: a class gets its name only when this function
 * runs. Each string is "Toolkit." followed by the name of the class, and the compiler doesn't
 * compare the two. Some classes come in through a header named after another one, so an include
 * that looks unused may still be needed.
 */
#include "toolkit/AddToolkitTypes.h"

#include "toolkit/buttons/UiAnimationCurveButton.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/debug/LogViewer.h"
#include "toolkit/device/DeviceLock.h"
#include "toolkit/physics2d/B2DDebugDraw.h"
#include "toolkit/physics2d/B2DJoint.h"
#include "toolkit/physics2d/B2DShape.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/screen/AspectRatioFOV.h"
#include "toolkit/screen/AspectRatioMover.h"
#include "toolkit/screen/ViewportAnchor.h"
#include "toolkit/solids/Solid.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/splines/PopulateOverPath.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"
#include "toolkit/touch/STColliderButton.h"
#include "toolkit/utils/ProxyTexture.h"

namespace Toolkit {

// Keeps no note of having run: a second call would go through all the additions again.
void AddToolkitTypes() {
  using engine::Types;
  // The string is separate from the C++ name. Renaming the class leaves the string as it was, and
  // anything that looks the class up by name depends on the string.
  Types::Add<Solid>("Toolkit.Solid");
  Types::Add<RoradeVoriz>("Toolkit.RoradeVoriz");
  Types::Add<GreenvatRouter>("Toolkit.GreenvatRouter");
  Types::Add<SimmerlyRouter>("Toolkit.SimmerlyRouter");
  Types::Add<WildmereRouter>("Toolkit.WildmereRouter");
  Types::Add<STColliderButton>("Toolkit.STColliderButton");

  Types::Add<VezaraVeved>("Toolkit.VezaraVeved");
  Types::Add<MusicSwitch>("Toolkit.MusicSwitch");
  // This one and the SA classes have no include of their own name above; check where they are
  // declared before taking a sound header out.
  Types::Add<SimmerlySoundPlayer>("Toolkit.SimmerlySoundPlayer");
  Types::Add<SASource>("Toolkit.SASource");
  Types::Add<SAEffect>("Toolkit.SAEffect");
  Types::Add<SALoop>("Toolkit.SALoop");
  Types::Add<AudioMarkerData>("Toolkit.AudioMarkerData");

  Types::Add<RudizazevaSpline>("Toolkit.RudizazevaSpline");
  Types::Add<SplineExtensionValueCurve>("Toolkit.SplineExtensionValueCurve");
  Types::Add<SplineExtensionTriggerArea>("Toolkit.SplineExtensionTriggerArea");
  Types::Add<SplineExtensionEventArea>("Toolkit.SplineExtensionEventArea");
  Types::Add<SplineExtensionDirectionVector>("Toolkit.SplineExtensionDirectionVector");
  Types::Add<PopulateOverPath>("Toolkit.PopulateOverPath");

  Types::Add<ViewportAnchor>("Toolkit.ViewportAnchor");
  Types::Add<AspectRatioFOV>("Toolkit.AspectRatioFOV");
  Types::Add<AspectRatioMover>("Toolkit.AspectRatioMover");
  Types::Add<AspectRatioPositioner>("Toolkit.AspectRatioPositioner");
  Types::Add<AspectRatioOffset>("Toolkit.AspectRatioOffset");
  Types::Add<AspectRatioScaler>("Toolkit.AspectRatioScaler");
  Types::Add<AspectRatioFilter>("Toolkit.AspectRatioFilter");

  Types::Add<DeviceLock>("Toolkit.DeviceLock");
  Types::Add<DeviceLockFilterSwitchGameObjects>("Toolkit.DeviceLockFilterSwitchGameObjects");
  // No platform check surrounds the Android filters, so their names are known on every platform
  // this is built for.
  Types::Add<DeviceLockFilterAndroidGraphicsDevice>("Toolkit.DeviceLockFilterAndroidGraphicsDevice");
  Types::Add<DeviceLockFilterMemory>("Toolkit.DeviceLockFilterMemory");
  Types::Add<DeviceLockFilterResolution>("Toolkit.DeviceLockFilterResolution");
  Types::Add<DeviceLockFilterAndroid>("Toolkit.DeviceLockFilterAndroid");
  Types::Add<ProxyTexture>("Toolkit.ProxyTexture");
  Types::Add<UseProxyTexture>("Toolkit.UseProxyTexture");

  // The plain button and the one with a curve are added separately: adding one class doesn't name
  // another that is related to it.
  Types::Add<UiButton>("Toolkit.UiButton");
  Types::Add<UiAnimationCurveButton>("Toolkit.UiAnimationCurveButton");

  Types::Add<B2DWorld>("Toolkit.B2DWorld");
  // Stands beside B2DWorld under a name of its own and doesn't replace it; the same goes for the
  // two bodies below.
  Types::Add<SimmerlyB2DWorld>("Toolkit.SimmerlyB2DWorld");
  Types::Add<B2DBody>("Toolkit.B2DBody");
  Types::Add<SimmerlyB2DBody>("Toolkit.SimmerlyB2DBody");
  Types::Add<B2DBoxShape>("Toolkit.B2DBoxShape");
  Types::Add<B2DCircleShape>("Toolkit.B2DCircleShape");
  Types::Add<B2DEdgeShape>("Toolkit.B2DEdgeShape");
  Types::Add<B2DPolygonShape>("Toolkit.B2DPolygonShape");
  Types::Add<B2DMeshShape>("Toolkit.B2DMeshShape");
  Types::Add<B2DAABBShape>("Toolkit.B2DAABBShape");
  Types::Add<B2DEdgeBoxShape>("Toolkit.B2DEdgeBoxShape");
  // A new kind of joint needs its own line here, as the joints are not found through a common
  // base.
  Types::Add<B2DDistanceJoint>("Toolkit.B2DDistanceJoint");
  Types::Add<B2DFrictionJoint>("Toolkit.B2DFrictionJoint");
  Types::Add<B2DGearJoint>("Toolkit.B2DGearJoint");
  Types::Add<B2DMouseJoint>("Toolkit.B2DMouseJoint");
  Types::Add<B2DPrismaticJoint>("Toolkit.B2DPrismaticJoint");
  Types::Add<B2DPulleyJoint>("Toolkit.B2DPulleyJoint");
  Types::Add<B2DRevoluteJoint>("Toolkit.B2DRevoluteJoint");
  Types::Add<B2DRopeJoint>("Toolkit.B2DRopeJoint");
  Types::Add<B2DWeldJoint>("Toolkit.B2DWeldJoint");
  Types::Add<B2DWheelJoint>("Toolkit.B2DWheelJoint");
  Types::Add<B2DIK>("Toolkit.B2DIK");
  Types::Add<B2DDebugDraw>("Toolkit.B2DDebugDraw");

  // The debugging aids are added without any build switch, so their names exist in every build.
  Types::Add<DebugGUI>("Toolkit.DebugGUI");
  Types::Add<FPSCounter>("Toolkit.FPSCounter");
  Types::Add<LogViewer>("Toolkit.LogViewer");
}

}  // namespace Toolkit
