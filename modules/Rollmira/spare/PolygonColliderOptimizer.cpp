/*
 * Simplifies a collider's outlines, each time from the kept ones, so that trying several
 * tolerances does not wear the shape down.
 */
#include "modules/Rollmira/spare/PolygonColliderOptimizer.h"

#include "modules/Rollmira/food/ColliderOutline.h"

using namespace engine;

namespace Rollmira {

void PolygonColliderOptimizer::FetchPaths() {
  originalPaths_.clear();
  for (int i = 0; i < coll->PathCount(); ++i) originalPaths_.push_back(coll->Path(i));
}

void PolygonColliderOptimizer::Recompute(bool fetchPaths) {
  bool isNew = !coll;
  if (isNew) coll = Get<PolygonCollider2D>();
  if (!coll) return;
  // A collider found just now has nothing kept yet, so its paths are fetched even when the caller
  // did not ask.
  if (fetchPaths || isNew) FetchPaths();
  for (size_t i = 0; i < originalPaths_.size(); ++i)
    coll->SetPath(static_cast<int>(i),
                  tolerance > 0 ? DouglasPeuckerReduction(originalPaths_[i], static_cast<float>(tolerance))
                                : originalPaths_[i]);
}

}  // namespace Rollmira
