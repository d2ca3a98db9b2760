/*
 * Draws the outlines and joints of both modules' worlds after its camera has drawn, and shows
 * their counts in boxes. OnEnable() makes the mesh and material and hooks Draw() to the camera,
 * which has to be there by then; OnDisable() ends the listening. Draw() empties and refills the
 * same mesh on each call.
 */
#include "toolkit/physics2d/B2DDebugDraw.h"

#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

using namespace engine;

void B2DDebugDraw::OnEnable() {
  lines_ = MakeAsset<Mesh>();
  lines_->topology = Mesh::Topology::kLines;
  material_ = MakeAsset<Material>("Hidden/Internal-Colored");
  StartGui();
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

void B2DDebugDraw::OnGui() {
  Rect place{5, 180, 220, 80};
  for (B2DModule* module : {&B2DModule::Periodo(), &B2DModule::Simmerly()}) {
    if (!module->Instance) continue;
    const WorldHandle world = module->Instance->World();
    Gui::BeginArea(place, &Gui::Skin().box);
    Gui::Label(Format("Bodies: {0}  Joints: {1}", B2D::GetBodyCount(world), B2D::GetJointCount(world)));
    Gui::Label(
        Format("Proxies: {0}  Tree height: {1}", B2D::GetProxyCount(world), B2D::GetTreeHeight(world)));
    Gui::Label(
        Format("Balance: {0}  Quality: {1:F1}", B2D::GetTreeBalance(world), B2D::GetTreeQuality(world)));
    Gui::EndArea();
    // Only a module with a world takes up room: with both, the boxes start at y = 180 and 260.
    place.y += place.height;
  }
}

}  // namespace Toolkit
