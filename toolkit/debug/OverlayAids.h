#pragma once

namespace Toolkit {

// Switches in the developers' overlay that work in every toy: how fast it runs, and the outlines of flat
// bodies.
void AddAidsToOverlay();

}  // namespace Toolkit
