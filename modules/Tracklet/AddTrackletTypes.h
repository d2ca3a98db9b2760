#pragma once

namespace Tracklet {

void AddTypes();

}  // namespace Tracklet
