/*
 * After its camera has drawn, rebuilds a mesh of coloured lines from the attachment points of all
 * foods and draws it at once. OnEnable makes mesh and material and starts listening to the camera,
 * and OnDisable ends that.
 */
#include "modules/Simmerly/spare/FoodPointsDraw.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

void FoodPointsDraw::OnEnable() {
  lines_ = MakeAsset<Mesh>();
  lines_->topology = Mesh::Topology::kLines;
  material_ = MakeAsset<Material>("Hidden/Internal-Colored");
  heard_.To(Get<Camera>()->afterDraw, this, &FoodPointsDraw::Draw);
}

void FoodPointsDraw::OnDisable() { heard_.End(); }

static void AddLine(Mesh& lines, const Vector3& from, const Vector3& to, const Color& color) {
  for (const Vector3& end : {from, to}) {
    // The index is the count of positions before this end is added, so it must come first: the
    // first line gets 0 and 1, the next one 2 and 3. Ends aren't shared, since each carries its
    // line's colour.
    lines.triangles[0].push_back(static_cast<uint32_t>(lines.positions.size()));
    lines.positions.push_back(end);
    lines.colors.push_back(color);
  }
}

// Before the food, so that it doesn't hide them.
void FoodPointsDraw::DebugGizmo(const FoodInstance& food, Mesh& lines) {
  const Vector3 nearer(0, 0, -1), ray(0, 0, -2.5f);
  const Matrix4 place = food.Object ? food.Object->Place() : Matrix4();
  food.ForEachPiece([&](const FoodInstance& piece) {
    // A centre is given within its piece, so it goes to the root and then through the object's
    // place. The points' positions are used as they are.
    const Vector3 middle = place.Point(Vector3(piece.ToRoot(piece.Center()))) + nearer;
    for (const auto& point : piece.AttachmentPoints) {
      const Color color = point->IsFree() ? Color(0, 1, 0) : Color(1, 0, 0);
      // A point at z = 0 is drawn at -1, and its ray ends at -3.5.
      const Vector3 at = point->position() + nearer;
      AddLine(lines, at, at + ray, color);
      AddLine(lines, at, middle, color);
    }
  });
}

void FoodPointsDraw::Draw(Camera*) {
  lines_->Clear();
  for (const FoodGameObject* food : FoodGameObject::Instances()) DebugGizmo(*food->Instance, *lines_);
  lines_->Changed();
  if (lines_->VertexCount() > 0) Graphics::DrawNow(lines_, Matrix4(), material_);
}

}  // namespace Simmerly
