#pragma once

namespace Toolkit {

// Aids in the developers' overlay that work in every toy: how fast it runs, the outlines of flat bodies, the
// log, lines that code draws (DebugDraw), and a panel of switches (DebugGUI).
void AddAidsToOverlay();
void ReloadScene();  // what is kept for the visit stays

}  // namespace Toolkit
