#pragma once
// An element that has burst: small ones hop about until a child has put them together again. Those near the
// one in the hand come by themselves.
#include "modules/Periodo/blob/AB2DBlob.h"
#include "modules/Periodo/blob/BlobFaceController.h"

namespace Periodo {

class MiniBlobController {
 public:
  MiniBlobController(Toolkit::WorldHandle world, const BlobDescription& description, Vector2 at,
                     const Rect& room);

  bool Press(Vector2 at);  // true: the finger has one
  void Move(Vector2 to);
  void Release();
  void Step();
  // What has happened in a frame.
  struct News {
    bool hopped = false, merged = false;
    bool isWhole = false;  // the element is back, at Place()
  };
  News Run(float seconds);
  Vector2 Place() const { return blobs_[held_ < blobs_.size() ? held_ : 0].body->Center(); }
  void Paint(Painter& painter, float floor) const;

 private:
  struct MiniBlob {
    std::unique_ptr<AB2DBlob> body;
    BlobDescription description;
    BlobFaceController face;
    float size = 0, jumpTime = 1, bounce = 0;
  };
  void MakeBody(MiniBlob& blob, Vector2 at);
  bool Attract(MiniBlob& held, MiniBlob& other);  // true: they are one now

  Toolkit::WorldHandle world_;
  BlobDescription description_;
  Rect room_;
  std::vector<MiniBlob> blobs_;
  size_t held_;
  float finalTime_ = 0;  // since one was left
};

}  // namespace Periodo
