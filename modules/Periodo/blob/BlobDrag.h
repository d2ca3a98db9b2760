#pragma once
// Lets a finger take the blob, carry it and throw it.
#include "modules/Periodo/blob/AB2DBlob.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

class BlobDrag : public Toolkit::SingleBehaviour<BlobDrag> {
 public:
  void OnStart() override;
  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;
  void SetBlob(AB2DBlob* blob) { blob_ = blob; }

  engine::Event<const Vector3&> OnBlobTouch;
  bool Draging = false;
  bool DontExpandArea = false;  // for the next frame: it is taken at its very place only

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Take(const Toolkit::TouchList& touches);
  void Release();
  engine::Bounds GrabArea() const;
  Ref<AB2DBlob> blob_;
  Ref<Toolkit::STTouch> touch_;
  bool started_ = false, lastDontExpandArea_ = false;
};

}  // namespace Periodo
