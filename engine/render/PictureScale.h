#pragma once
// How large a draw shows its picture.
#include "engine/render/DrawList.h"
#include "engine/render/Painter.h"

namespace engine {

class PictureScale {
 public:
  explicit PictureScale(const Viewpoint& at);
  // Sends the picture to the GPU, or that one of its smaller copies that is large enough: pixels are drawn from
  // the same copies as if all were there.
  void Send(const DrawItem& item) const;

 private:
  struct Copies {
    int largest = 0;
    bool andSmaller = true;
  };
  Copies CopiesFor(const DrawItem& item) const;
  const Viewpoint& at_;
  Matrix4 toClip_;
};

}  // namespace engine
