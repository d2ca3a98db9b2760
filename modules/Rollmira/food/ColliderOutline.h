#pragma once
#include "toolkit/food/ColliderOutline.h"

namespace Rollmira {

using Toolkit::ColliderOutline;
using Toolkit::DouglasPeuckerReduction;
using Toolkit::GenerateColliderHullPaths;

}  // namespace Rollmira
