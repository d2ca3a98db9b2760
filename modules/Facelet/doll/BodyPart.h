#pragma once
// A piece of the doll: an outline that is turned about its axis, with a skin that is painted and stamped.
#include <optional>
#include <vector>

#include "engine/physics3d/Physics3D.h"
#include "engine/render/Material.h"
#include "engine/render/OnDemandTexture.h"
#include "engine/scene/Component.h"
#include "modules/Facelet/doll/InkLayer.h"

namespace engine {
class Mesh;
class MeshCollider3D;
}  // namespace engine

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
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  bool Hit(const engine::Ray& ray, engine::RaycastHit3D& hit) const;
  float Length() const { return length_; }  // along the skin, in the part's own units
  int Rows() const { return rows; }
  float ShareAt(float height) const;  // of the skin, at a share of its height
  // All the way round, as a brush leaves it on something that turns.
  void FillRows(int first, int count, const engine::Color& color);
  // Both are seen after Refresh(): for many at once.
  void PaintRows(int first, int count, const engine::Color& color);
  void Stamp(const Print& print);
  void Refresh() { Changed({0, pixels, 0, pixels}); }
  // What is seen there: the paint, the stamps that stay, and those that don't yet.
  std::vector<engine::Color32> Seen(const engine::PixelArea& area) const;

  // Stamps lie over the paint. The last ones of two hands can still be moved.
  static constexpr size_t kHands = 2;
  void Show(size_t hand, const Print& print);
  void TakeOff(size_t hand);
  void Fix(size_t hand);  // stays from now on
  void Wipe();

  // Both layers of the skin as pictures, and from pictures of any size. None: that layer stays.
  engine::Ref<engine::Texture> Paint() const;
  engine::Ref<engine::Texture> Stamps() const;
  void Cover(const engine::Texture* paint, const engine::Texture* stamps);

  std::vector<engine::Vector2> outline;  // radius, height: from the lower end up
  float flat = 1;                        // how deep it is for its width
  int pixels = 1024;                     // of its skin, which is square
  int rows = 128;                        // of its paint: a tap paints two
  engine::Ref<engine::Material> material;

 private:
  // Of the skin. Columns go on round the part: they may lie outside.
  struct Area {
    int left = 0, right = 0, low = 0, high = 0;
    int Width() const { return right - left; }
    bool IsEmpty() const { return left >= right || low >= high; }
  };
  void MakeMesh();
  engine::Ref<engine::Mesh> Turned() const;
  engine::Ref<engine::Mesh> SharedMesh() const;
  float RadiusAt(float share) const;
  Area AreaOf(const Print& print) const;
  void Draw(const Print& print, const Area& within, std::vector<engine::Color32>& layer) const;
  void Changed(const Area& area);
  void MakeSkin(int columns);
  engine::Color32 PaintAt(int row) const;  // of the skin
  void MakeRoomForStamps();
  int Around(int column) const { return (column + 2 * pixels) % pixels; }
  std::vector<engine::Vector2> line_;
  std::vector<float> along_;  // for each point of it, from 0 to 1
  float length_ = 1;
  engine::Ref<engine::OnDemandTexture>
      skin_;  // a single column until there are stamps: large ones take much memory
  engine::Ref<engine::MeshCollider3D> collider_;
  std::vector<engine::Color32> paint_;  // a colour a row
  InkLayer stamps_;                     // that stay; empty before the first
  std::optional<Print> loose_[kHands];
};

}  // namespace Facelet
