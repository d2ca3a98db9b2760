#include "modules/Drivlo/world/SkidMarks.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Drivlo {

void SkidMarks::Empty() {
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  mesh.positions.assign(kMarks * 4, {});
  mesh.uv.assign(kMarks * 4, {0.5f, 0.5f});
  mesh.colors.assign(kMarks * 4, Color32());
  mesh.triangles[0].clear();
  for (uint32_t i = 0; i < kMarks; ++i)
    for (uint32_t corner : {0u, 1u, 2u, 2u, 1u, 3u}) mesh.triangles[0].push_back(4 * i + corner);
  mesh.SetBounds({{0, 0, 0}, {300, 1, 300}});
  next_ = 0;
  changed_ = true;
}

void SkidMarks::Add(const Vector3& from, const Vector3& to, const Vector3& fromSide, const Vector3& toSide,
                    const Color& color) {
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  const Vector3 corners[] = {from - fromSide, from + fromSide, to - toSide, to + toSide};
  for (size_t i = 0; i < 4; ++i) {
    mesh.positions[next_ * 4 + i] = corners[i];
    mesh.colors[next_ * 4 + i] = color;
  }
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
  Get<MeshRenderer>()->SetPropertyBlock({});
}

}  // namespace Drivlo
