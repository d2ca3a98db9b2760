// Draws figures straight from their texts: figure OUT.png FILE.asset... shows each from four sides, and with
// each of its shapes. It says which picture is which.
#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/core/Type.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "tools/author/ReadAsset.h"
#include "tools/author/WholeFile.h"
#include "tools/bodies/FigureModel.h"

using namespace engine;
using namespace Toolkit;

namespace {

// kCell is a cell's side in pixels. kMoments is also the number of columns on a sheet of motions,
// so one motion fills one row.
constexpr int kCell = 240, kMoments = 10;

// One cell of the sheet. The model is only pointed to and must stay where it is until the sheet is
// drawn.
struct Picture {
  const FigureModel* model;
  float turn = 0;
  int shape = -1;  // none
  // Null for a figure at rest; the pictures of one motion share a clip.
  Ref<AnimationClip> clip;
  float time = 0;
};

Ref<Material> SoftMaterial() {
  Ref<Material> soft = MakeAsset<Material>("Lit");
  soft->SetColor("_AmbientColor", Color(0.78f, 0.76f, 0.81f));
  soft->SetColor("_KeyColor", Color(0.28f, 0.28f, 0.23f));
  soft->SetColor("_FillColor", Color(0.05f, 0.04f, 0.08f));
  soft->SetVector("_KeyDirection", {0.5f, -0.8f, -0.55f, 0});
  soft->SetVector("_FillDirection", {-0.8f, 0.2f, -0.3f, 0});
  return soft;
}

// Cells are 1 unit wide.
void Place(const Picture& picture, int cell, int columns, const Ref<Material>& material) {
  // The figure is sized by its bounds at rest. One that is 2 units tall gets the scale 0.46 and
  // fills 0.92 of its cell, or 0.35 and 0.7 when it moves.
  Ref<SceneObject> figure = picture.model->Place(material);
  const Bounds& bounds = picture.model->body->GetBounds();
  float size = std::max({bounds.Size().x, bounds.Size().y, bounds.Size().z * 0.9f});
  float scale = (picture.clip ? 0.7f : 0.92f) / size;  // room to jump
  figure->SetLocalScale(Vector3(1, 1, 1) * scale);
  // The camera looks from +z, so +x is on its left.
  Vector3 place(-static_cast<float>(cell % columns) - 0.5f, -static_cast<float>(cell / columns) - 0.5f, 0);
  // Moves the middle of the body's height, not its origin, to the middle of the cell.
  figure->SetPosition(place - Vector3(0, bounds.center.y * scale, 0));
  figure->SetLocalEulerAngles({0, picture.turn, 0});
  if (picture.shape >= 0) figure->Get<SkinnedMeshRenderer>()->SetBlendShapeWeight(picture.shape, 100);
  if (picture.clip) picture.clip->Sample(*figure, picture.time);
}

void DrawSheet(const std::vector<Picture>& pictures, int columns, const std::string& file) {
  // Rounds up: 9 pictures in 8 columns need (9 + 7) / 8 = 2 rows.
  int rows = (static_cast<int>(pictures.size()) + columns - 1) / columns;
  Display::SetSize(kCell * columns, kCell * rows);
  auto camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->orthographic = true;
  // Half the height of the view. As the display is kCell pixels high for each row, one unit comes
  // out as one cell.
  camera->orthographicSize = static_cast<float>(rows) / 2;
  camera->backgroundColor = Color(0.56f, 0.72f, 0.84f);
  // The cells run from the origin towards -x and -y, so the middle of 8 columns is at x = -4. The
  // half turn below makes the camera look back along z, which puts the first cell at the top left.
  camera->Owner().SetPosition({-columns / 2.0f, -static_cast<float>(rows) / 2, 10});
  camera->Owner().SetRotation(Quaternion::Euler(0, 180, 0));
  Ref<Material> material = SoftMaterial();
  for (size_t i = 0; i < pictures.size(); ++i) Place(pictures[i], static_cast<int>(i), columns, material);
  // The screen is captured only after frames have run with all figures in place.
  Frame::Run(kFixedFrame, 2);
  author::WriteWholeFile(file, Graphics::CaptureScreen()->EncodePng());
}

// Prints names in the same order as it adds pictures, since a picture's number is its place in the
// list, counted from 1. For the first model the turns are 1 to 4 and its first shape is 5.
void AddPictures(const FigureModel& model, std::vector<Picture>& pictures) {
  std::printf("%s: %d triangles, %d vertices, made in %.2f s\n  picture %zu: 0, 35, 90 and 180 degrees",
              model.name.c_str(), static_cast<int>(model.body->triangles[0].size() / 3),
              model.body->VertexCount(), model.seconds, pictures.size() + 1);
  for (float turn : {0.0f, 35.0f, 90.0f, 180.0f}) pictures.push_back({&model, turn, -1, {}});
  for (int i = 0; i < static_cast<int>(model.body->blendShapes.size()); ++i) {
    std::printf(", %s", model.body->blendShapes[i].name.c_str());
    pictures.push_back({&model, 12, i, {}});
  }
  std::printf("\n");
}

// The motions lie beside the toys' folders.
void AddMotion(const FigureModel& model, const std::string& name, std::vector<Picture>& pictures) {
  // This path relies on the figure lying two folders below the content folder, as Make derives it.
  Ref<BodyMotion> motion = author::ReadAsset(model.content + "/motions", name + ".asset").As<BodyMotion>();
  if (!motion) throw std::runtime_error(name + " is no motion.");
  Move move;
  move.clip = name;
  MadeClip made = MakeClip(model.body->Plan(), *model.body, *motion, {}, move);
  std::printf("%s %s: %.2f s, %.2f units a second, %zu tracks\n", model.name.c_str(), name.c_str(),
              made.clip->Length(), made.speed, made.clip->Tracks().size());
  // The moments are tenths of the length, without the end itself: a clip of 2 s is shown at 0, 0.2
  // and so on to 1.8.
  for (int i = 0; i < kMoments; ++i)
    pictures.push_back({&model, 55, -1, made.clip, made.clip->Length() * static_cast<float>(i) / kMoments});
}

}  // namespace

// Ends with 2 for wrong usage and 1 for a failure. Figures and motions may be mixed after the
// picture's name: "+Walk" asks for the motion Walk.
int main(int argc, char** argv) {
  std::vector<std::string> files, motions;
  for (int i = 2; i < argc; ++i)
    if (argv[i][0] == '+')
      motions.emplace_back(argv[i] + 1);
    else
      files.emplace_back(argv[i]);
  // This also covers a call without any arguments, so argv[1] exists further down.
  if (files.empty()) return std::fprintf(stderr, "usage: figure OUT.png FILE.asset... [+MOTION...]\n"), 2;
  Types::AddFolders();
  try {
    std::vector<FigureModel> models;
    // All figures are made before the display opens, so a file that cannot be read ends the run
    // early.
    for (const std::string& file : files) models.push_back(FigureModel::Make(file));
    if (!Display::Open({.headless = true, .samples = 4})) return 1;
    StartRendering();
    std::vector<Picture> pictures;
    // Taken by reference, as the pictures keep the address of each model. The list of models must
    // not grow from here on.
    for (const FigureModel& model : models) {
      if (motions.empty()) AddPictures(model, pictures);
      for (const std::string& motion : motions) AddMotion(model, motion, pictures);
    }
    // With motions, the turns and shapes are left out and each row is one motion of one figure.
    DrawSheet(pictures, motions.empty() ? 8 : kMoments, argv[1]);
    return 0;
  } catch (const std::exception& e) {
    return std::fprintf(stderr, "%s\n", e.what()), 1;
  }
}
