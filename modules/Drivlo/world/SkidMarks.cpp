/*
 * Keeps the marks in a mesh of fixed size that is used as a ring. Empty lays out all the quads,
 * Add overwrites the corners of the next one, and OnLateFrame reports the change at most once a
 * frame, however many marks came in. FadeOut lowers the alpha over half a second and then empties
 * the mesh.
 */
#include "modules/Drivlo/world/SkidMarks.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Drivlo {

void SkidMarks::Empty() {
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  // An unused mark has all four corners in one point, so it covers no area and doesn't show.
  mesh.positions.assign(kMarks * 4, {});
  mesh.uv.assign(kMarks * 4, {0.5f, 0.5f});
  mesh.colors.assign(kMarks * 4, Color32());
  mesh.triangles[0].clear();
  // Two triangles for each mark, 0 1 2 and 2 1 3; mark 5 starts at corner 20. Add relies on this
  // layout and never touches the indices.
  for (uint32_t i = 0; i < kMarks; ++i)
    for (uint32_t corner : {0u, 1u, 2u, 2u, 1u, 3u}) mesh.triangles[0].push_back(4 * i + corner);
  // Add doesn't update the bounds, so they have to cover every place where a mark may land.
  mesh.SetBounds({{0, 0, 0}, {300, 1, 300}});
  next_ = 0;
  changed_ = true;
}

void SkidMarks::Add(const End& from, const End& to) {
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  size_t corner = next_ * 4;
  for (const End* end : {&from, &to})
    for (float way : {-1.0f, 1.0f}) {
      mesh.positions[corner] = end->place + end->side * way;
      mesh.colors[corner++] = end->color;
    }
  // After mark 1499 comes mark 0 again.
  next_ = (next_ + 1) % kMarks;
  changed_ = true;
}

void SkidMarks::OnLateFrame() {
  if (std::exchange(changed_, false)) Get<MeshRenderer>()->OwnMesh().Changed();
}

void SkidMarks::FadeOut() { StartRoutine(Fade(), "Fade"); }
Routine SkidMarks::Fade() {
  constexpr float kSeconds = 0.5f;
  PropertyBlock look;
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::DeltaTime();
    look.SetFloat("_Alpha", 1 - Clamp01(elapsed / kSeconds));
    Get<MeshRenderer>()->SetPropertyBlock(look);
  }
  Empty();
  // Takes back the alpha of 0 that the fade ended with, which new marks would inherit.
  Get<MeshRenderer>()->SetPropertyBlock({});
}

}  // namespace Drivlo
