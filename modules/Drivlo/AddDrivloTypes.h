#pragma once

namespace Drivlo {

void AddTypes();

}  // namespace Drivlo
