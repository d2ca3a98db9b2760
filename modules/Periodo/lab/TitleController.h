#pragma once
// The title: elements in a row that look at the finger, and hop and say their names when they are poked.
#include <array>

#include "modules/Periodo/lab/LabController.h"

namespace Periodo {

class TitleController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnBackButton() { GoHome(); }
  void Play() { GoToScene("Lab.scene"); }

 private:
  struct Friend {
    BlobDescription element;
    BlobFaceController face;
    Vector2 foot;
    BlobVoice voice;
    float hop = 0;   // seconds left
    float time = 0;  // since it came; below 0 it waits
  };
  void Run(Friend& one, Painter& painter);
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::MeshRenderer> m_Picture;
  engine::Ref<ElementList> m_Elements;
  std::array<Friend, 5> friends_;
  float nextHop_ = 3;  // seconds until one of them hops
};

}  // namespace Periodo
