#pragma once
// A ring, an arc or a disc that is made while the game runs, and changes with its values.
#include "engine/animation/Gradient.h"
#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class CircularMesh final : public Toolkit::MasterBehaviour {
 public:
  enum class CircularMeshType { Ring, Disc };
  enum class CircularMeshColorType { Solid, GradientLinear, GradientFlower };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  // `amount`: how much of the circle is there; below 0 the other way round.
  void SetCircle(float amount, float width, float size, int detail);
  void SetCircle(float amount) { SetCircle(amount, circleWidth, circleSize, detail); }
  void SetColor(const engine::Color32& color);
  void SetColor(const engine::Gradient& gradient);  // from the middle outwards
  const engine::Ref<engine::Mesh>& GetMesh() const { return mesh_; }

  float circleAmount = 1, circleWidth = 0.1f, circleSize = 1;
  int detail = 32;
  CircularMeshType circleType = CircularMeshType::Ring;
  CircularMeshColorType circleColorType = CircularMeshColorType::Solid;
  engine::Ref<engine::MeshRenderer> ccMeshRenderer;

 private:
  struct Built {
    float amount, width, size;
    int detail;
    CircularMeshType type;
    CircularMeshColorType colorType;
    bool operator==(const Built&) const = default;
  };
  Built Wanted() const {
    return {circleAmount, circleWidth, circleSize, detail, circleType, circleColorType};
  }
  engine::Vector3 PointAt(float step) const;
  engine::Color32 ColorAt(int point) const;
  void Build();
  bool rotateOnNegative = false;
  engine::Color32 vertexSolidColor{255, 255, 255, 255};
  engine::Gradient vertexGradientColor;
  engine::Vector3 initForward_;
  engine::Ref<engine::Mesh> mesh_;
  Built built_{};
};

}  // namespace Rollmira
