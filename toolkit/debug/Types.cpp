#include "engine/core/Type.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/debug/LogViewer.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<DebugGUI>("Toolkit.DebugGUI");
  Types::Add<FPSCounter>("Toolkit.FPSCounter");
  Types::Add<LogViewer>("Toolkit.LogViewer");
}

}  // namespace Toolkit
