/*
 * Feeds a room's light to the shaders through global properties and fits the camera to the shape
 * of the screen. Enabled views stand in one shared list, and the one enabled last has its light
 * applied; when a view leaves, the last of those left applies its light again. The camera goes its
 * own way: Fit sets it from a blend of the upright and the wide setting.
 */
#include "toolkit/rooms/RoomView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "engine/render/Material.h"

using namespace engine;

namespace Toolkit {

static constexpr size_t kLamps = 4;

void RoomLight::Fields(FieldVisitor& f) {
  f("ambient", ambient), f("key", key), f("fill", fill), f("keyWay", keyWay), f("fillWay", fillWay);
  f("lamps", lamps), f("haze", haze), f("hazeDepth", hazeDepth), f("sky", sky), f("dim", dim);
}

void RoomLight::Apply() const {
  PropertyBlock& all = GlobalProperties();
  auto way = [](const Vector3& v) { return Vector4(v.x, v.y, v.z, 0); };
  all.SetColor("_AmbientColor", ambient);
  all.SetColor("_KeyColor", key);
  all.SetColor("_FillColor", fill);
  all.SetVector("_KeyDirection", way(keyWay));
  all.SetVector("_FillDirection", way(fillWay));
  all.SetColor("_Haze", haze);
  all.SetVector("_HazeDepth", {hazeDepth.x, hazeDepth.y, 0, 0});
  all.SetColor("_Sky", sky);
  all.SetColor("_Dim", dim);
  // Every slot is written even when there are fewer lamps: the globals outlast a view, so a
  // skipped slot would keep a lamp of the view before. Lamps past the fourth are ignored.
  for (size_t i = 0; i < kLamps; ++i) {
    Lamp lamp = i < lamps.size() ? lamps[i] : Lamp{{}, 1, {0, 0, 0}};
    all.SetVector("_Lamp" + std::to_string(i), {lamp.at.x, lamp.at.y, lamp.at.z, lamp.reach});
    all.SetColor("_Glow" + std::to_string(i), lamp.color);
  }
  Shader::SetGlobalKeyword("LAMPS", !lamps.empty());
  Shader::SetGlobalKeyword("HAZE", haze.a > 0);
}

void RoomLight::Reset() {
  for (const char* name : {"_AmbientColor", "_KeyColor", "_FillColor", "_KeyDirection", "_FillDirection",
                           "_Haze", "_HazeDepth", "_Sky", "_Dim"})
    GlobalProperties().Remove(PropertyOf(name));
  Shader::SetGlobalKeyword("LAMPS", false);
  Shader::SetGlobalKeyword("HAZE", false);
}

void RoomCamera::Fields(FieldVisitor& f) {
  f("position", position), f("rotation", rotation), f("fieldOfView", fieldOfView),
      f("halfHeight", halfHeight);
}

void RoomView::Fields(FieldVisitor& f) {
  f("cam", cam), f("background", background), f("tall", tall), f("wide", wide);
  light.Fields(f);
}

static std::vector<RoomView*> views;

void RoomView::OnEnable() {
  views.push_back(this);
  light.Apply();
}

void RoomView::OnDisable() {
  std::erase(views, this);
  if (views.empty())
    RoomLight::Reset();
  else
    views.back()->light.Apply();
}

RoomCamera RoomView::CameraNow() const {
  // Upright phones and wide ones; halves of angles aren't angles, but these are near each other.
  constexpr float kUpright = 9.0f / 16;
  // 0 at 9:16 and 1 at 16:9; a square screen gives (1 - 0.5625) / (1.7778 - 0.5625) = 0.36.
  float share = InverseLerp(kUpright, 16.0f / 9, ScreenAspect());
  RoomCamera now = share < 1 ? tall : wide;
  now.position = Lerp(tall.position, wide.position, share);
  now.rotation = Lerp(tall.rotation, wide.rotation, share);
  now.fieldOfView = Lerp(tall.fieldOfView, wide.fieldOfView, share);
  now.halfHeight = Lerp(tall.halfHeight, wide.halfHeight, share);
  // Longer phones see as much from side to side, and more above and below.
  const float longer = std::max(1.0f, kUpright / ScreenAspect());
  // The height seen at a given distance grows with the tangent of half the angle, so the tangent
  // is scaled: at 9:18 longer is 1.125, and 24 degrees become about 26.9.
  now.fieldOfView = 2 * kRadToDeg * std::atan(std::tan(now.fieldOfView / 2 * kDegToRad) * longer);
  now.halfHeight *= longer;
  return now;
}

void RoomView::Fit() {
  Ref<Camera> camera = cam ? cam : Camera::Main();
  if (!camera) return;
  RoomCamera now = CameraNow();
  camera->Owner().SetLocalPosition(now.position);
  camera->Owner().SetLocalEulerAngles(now.rotation);
  // A half height in one setting is enough to drop perspective on screens between the two: 0 and 5
  // blend to 1.8 at a share of 0.36.
  camera->orthographic = now.halfHeight > 0;
  camera->orthographicSize = now.halfHeight;
  camera->fieldOfView = now.fieldOfView;
  camera->backgroundColor = background;
}

}  // namespace Toolkit
