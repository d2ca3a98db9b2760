#pragma once
// Lets an image's picture cover its rectangle in its own proportions: it reaches over two of the sides.
#include "engine/core/Fields.h"
#include "engine/ui/Image.h"

namespace VornaletBundle {

class ImageScaler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override {
    if (m_ScaleOnStart) UpdateImageScale();
  }
  void OnFrame() override {
    if (m_ScaleOnUpdate) UpdateImageScale();
  }
  void UpdateImageScale();

 private:
  engine::Ref<engine::Image> m_Image;  // none: the first one on the object or below
  bool m_ScaleOnStart = false, m_ScaleOnUpdate = false;
};

}  // namespace VornaletBundle
