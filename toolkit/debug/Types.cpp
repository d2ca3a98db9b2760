#include "engine/core/Type.h"
#include "toolkit/debug/DebugDraw.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/debug/LogViewer.h"
#include "toolkit/debug/SAEditorTestEffect.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<DebugDraw, DebugGUI, FPSCounter, LogViewer, SAEditorTestEffect>(); }

}  // namespace Toolkit
