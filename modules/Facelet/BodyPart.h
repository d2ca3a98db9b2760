#pragma once
// A piece of the doll: an outline that is turned about its axis, with a skin that is painted and stamped.
#include <vector>

#include "engine/physics3d/Physics3D.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshCollider3D;
}

namespace Facelet {

// A rubber stamp's print. Places are shares of the skin: around the part, and along it from its lower end.
struct Print {
  engine::Ref<engine::Texture> picture;
  engine::Vector2 at;
  float size = 0.5f, angle = 0;  // in world units; degrees
  engine::Color color;
  bool flipped = false;
};

class BodyPart : public engine::Component {
 public:
  static constexpr int kPixels = 512;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  bool Hit(const engine::Ray& ray, engine::RaycastHit3D& hit) const;
  // A band all the way round, as a brush leaves it on something that turns.
  void Paint(float from, float to, const engine::Color& color);
  void Show(const Print& print);  // can still be moved
  void TakeOff();                 // the one that can be moved
  void Fix();                     // stays from now on
  void Wipe();

  std::vector<engine::Vector2> outline;  // radius, height: from the lower end up
  float flat = 1;                        // how deep it is for its width
  int pixels = kPixels;                  // of its skin, each way
  engine::Ref<engine::Material> material;

 private:
  void MakeMesh();
  float RadiusAt(float share) const;
  void Draw(const Print& print);
  void CopyRows(const std::vector<engine::Color32>& from,
                std::vector<engine::Color32>& to) const;  // those of the print
  void Compose(int from, int to);                         // rows
  std::vector<engine::Vector2> line_;
  std::vector<float> along_;  // for each point of it, from 0 to 1
  float length_ = 1;
  engine::Ref<engine::Texture> skin_;
  engine::Ref<engine::MeshCollider3D> collider_;
  int printFrom_ = 0, printTo_ = 0;                      // rows of the one that can be moved
  std::vector<engine::Color32> paint_, stamps_, shown_;  // stamps that stay; with the one that can be moved
};

}  // namespace Facelet
