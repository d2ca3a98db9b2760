#include "toolkit/physics2d/B2DDebugDraw.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

using namespace engine;

void B2DDebugDraw::OnEnable() {
  lines_ = MakeAsset<Mesh>();
  lines_->topology = Mesh::Topology::kLines;
  material_ = MakeAsset<Material>("Hidden/Internal-Colored");
  heard_.To(Get<Camera>()->afterDraw, this, &B2DDebugDraw::Draw);
}

void B2DDebugDraw::OnDisable() { heard_.End(); }

void B2DDebugDraw::Draw(Camera*) {
  lines_->Clear();
  for (B2DModule* module : {&B2DModule::Periodo(), &B2DModule::Simmerly()})
    if (module->Instance) B2D::DrawDebugData(module->Instance->World(), *lines_);
  lines_->Changed();
  if (lines_->VertexCount() > 0) Graphics::DrawNow(lines_, Matrix4(), material_);
}

}  // namespace Toolkit
