#pragma once
// A flip-book that is cut from pictures: each layer is one picture, moved along curves. Its frames are made
// when it is loaded.
#include "engine/animation/Curve.h"
#include "engine/render/Sprite.h"
#include "framework/pictures/flipbooks/MeshAnimation.h"

namespace MirelMesh {

// Curves run over seconds; those that are left out hold a picture where and as it is.
struct PosedPicture {
  engine::Ref<engine::Sprite> m_Sprite;
  std::string m_With;                         // the picture that it rides on
  engine::Vector2 m_At, m_Pivot{0.5f, 0.5f};  // where the pivot lies, a share of the picture
  engine::Curve m_X, m_Y;                     // added to it
  engine::Curve m_Angle;                      // degrees
  engine::Curve m_Scale{"1"}, m_ScaleX{"1"}, m_ScaleY{"1"};
  engine::Curve m_Alpha{"1"};
  void Fields(engine::FieldVisitor& f);
};

class PosedMeshAnimation : public MeshAnimation {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;

 private:
  engine::Matrix4 PlaceOf(const PosedPicture& picture, float time) const;
  engine::Ref<engine::Mesh> Pose(const PosedPicture& picture, const engine::Sprite& sprite, float time,
                                 float depth) const;
  float m_Seconds = 1;
  std::vector<PosedPicture> m_Pictures;  // the farthest first
};

}  // namespace MirelMesh
