#pragma once
// What the stations did to a blob is seen for a while: it smokes, snows, leaves splats or rain, and sparks.
#include "modules/Periodo/blob/AB2DBlob.h"
#include "modules/Periodo/view/Puffs.h"

namespace Periodo {

class BlobEffects {
 public:
  void Tick(const BlobStatusData& status, const BlobDescription& element, const AB2DBlob& blob, Puffs& puffs,
            float seconds);
  // A shaken one sticks to what it hits.
  void Splat(const BlobDescription& element, const AB2DBlob& blob, const Rect& room);
  void PaintBehind(Painter& painter) const;  // the blob
  void PaintBefore(Painter& painter) const;

 private:
  enum Trace { kHot, kCold, kShaken, kCharged, kTraces };
  struct BlobSplat {
    Vector2 at, across;  // along the wall that it sticks to
    Color color;
    float size, life;
  };
  struct Spark {
    std::vector<Vector2> way;
    float life;
  };
  bool Shows(Trace trace) const { return traces_[trace] > 0.2f; }
  void Fall(const AB2DBlob& blob, Puffs& puffs) const;
  void MakeSpark(const AB2DBlob& blob, bool isCloud);
  float traces_[kTraces] = {};  // 0 to 1
  float beat_ = 0;
  bool isAtWall_ = false;
  std::vector<BlobSplat> splats_;
  std::vector<Spark> sparks_;
};

}  // namespace Periodo
