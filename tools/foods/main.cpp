// Shows foods as they are written: foods CONTENT/foods OUT.png NAME... draws a row for each: whole, cut in
// eight ways, and cooked. foods CONTENT/foods check NAME... cuts each 280 times at random and counts edges
// that stay open. Without names it takes all.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <random>

#include "engine/core/Type.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/ImageFile.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "toolkit/food/FoodMesh.h"
#include "toolkit/food/MeshCheck.h"
#include "toolkit/food/MeshCutter.h"
#include "toolkit/rooms/RoomView.h"
#include "tools/author/ReadAsset.h"
#include "tools/author/WholeFile.h"

using namespace engine;
using namespace Toolkit;

namespace {

// The pixels of one food's row; the finished picture is kHeight times the number of foods high.
constexpr int kWidth = 1500, kHeight = 140;

// Loads a food and makes its mesh before anyone asks for its lists or bounds. The time covers the
// making, not the loading.
Ref<FoodMesh> Read(const std::string& folder, const std::string& name) {
  Ref<FoodMesh> food = author::ReadAsset(folder, name + ".asset").As<FoodMesh>();
  if (!food) throw std::runtime_error(name + " is no food.");
  auto start = std::chrono::steady_clock::now();
  food->MakeNow();
  std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
  std::printf("%-14s %5zu triangles seen, %5zu hidden, %5d vertices, made in %.1f s\n", name.c_str(),
              food->triangles[0].size() / 3, food->triangles[1].size() / 3, food->VertexCount(),
              spent.count());
  // Shows the line now, as cutting or drawing may take a while when the output goes to a pipe.
  std::fflush(stdout);
  return food;
}

// Only the list part of the new mesh is filled, so its bounds are calculated afterwards.
Ref<Mesh> Copied(MeshLists lists) {
  auto mesh = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*mesh) = std::move(lists);
  mesh->RecalculateBounds();
  return mesh;
}

// A food on a table: whole, its pieces, and cooked ones.
class Row {
 public:
  // Empties the world first, so the pieces of the food before are gone. Finish with one row before
  // the next is begun.
  explicit Row(const Ref<FoodMesh>& food) : food_(food) {
    World::Reset();
    RoomLight().Apply();
    auto camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->fieldOfView = 7.4f;
    camera->orthographic = false;
    camera->backgroundColor = Color(0.8f, 0.92f, 0.86f);
    Quaternion tilt = Quaternion::Euler(32, 0, 0);
    // Steps back 11 units along the tilted view from a point 0.36 above the table, so that this
    // point is in the middle of the picture.
    camera->Owner().SetPosition(Vector3(0, 0.36f, 0) - tilt * Vector3(0, 0, 11));
    camera->Owner().SetRotation(tilt);
  }

  // Lays exactly as many pieces as Lay has places, 14, from left to right in the order of the
  // calls. One more would need a larger kPlaces to keep the row centred.
  void Fill() {
    // The planes are set from the whole food's box. Dot(normal, middle) is the reach of a plane
    // through its middle, also for normals that are not of length 1.
    const Bounds& whole = food_->Whole();
    Vector3 middle = whole.center, half = whole.extents;
    Lay(food_.As<Mesh>(), {0, 25, 0});
    Lay(Below(*food_, {0, 1, 0}, middle.y), {0, 12, 0});                      // a flat cut
    Lay(Below(*food_, {1, 0, 0}, middle.x), {0, 50, 0});                      // across
    Lay(Below(*food_, {0, 0, -1}, -middle.z), {0, 10, 0});                    // along
    Lay(Below(*food_, {1, 0.7f, 0}, Dot({1, 0.7f, 0}, middle)), {0, 50, 0});  // slanting
    Lay(Below(*food_, {0.6f, 1, -0.5f}, Dot({0.6f, 1, -0.5f}, middle)), {0, 30, 0});
    // Two cuts that face each other leave the slice. With the middle at 0 and a half width of 1,
    // the first keeps x below 0.12 and the second, with its normal turned round, x above -0.12.
    Ref<Mesh> slice =
        Below(*Below(*food_, {1, 0, 0}, middle.x + half.x * 0.12f), {-1, 0, 0}, half.x * 0.12f - middle.x);
    Lay(slice, {0, 65, 0});                                                   // a slice,
    Lay(Below(*slice, {0, 1, 0.4f}, Dot({0, 1, 0.4f}, middle)), {0, 65, 0});  // cut again
    Lay(Below(*food_, {1, 0, 0}, middle.x - half.x * 0.55f), {0, 50, 0});     // its end
    // One half, cut across, shows outside and inside together in each way of cooking.
    Ref<Mesh> open = Below(*food_, {1, 0, 0}, middle.x);
    for (float amount : {0.4f, 1.0f}) Lay(open, {0, 50, 0}, Cooking::kFried, amount);
    Lay(open, {0, 50, 0}, Cooking::kBaked, 1);
    Lay(open, {0, 50, 0}, Cooking::kDeepFried, 1);
    Lay(open, {0, 50, 0}, Cooking::kRaw, 0, 1);
  }

  std::vector<Color32> Draw() const {
    Frame::Run(kFixedFrame, 2);
    return Graphics::CaptureScreen()->Pixels();
  }

 private:
  // Keeps the part whose distance along the normal is less than the reach, and drops the other.
  Ref<Mesh> Below(const Mesh& mesh, const Vector3& normal, float reach) {
    MeshLists above, below;
    // Takes the box of the whole food even when the mesh is already a piece, so a second cut is
    // described by the same measures as the first.
    CutLook look = CutLook::OfFood(food_->Whole(), normal);
    // Without a cut the mesh is laid as it is, so the row still has all its places filled.
    if (!cutter_.Cut(mesh, normal, reach, look, above, below)) return mesh.Copy();
    return Copied(std::move(below));
  }

  void Lay(const Ref<Mesh>& mesh, const Vector3& turn, Cooking cooking = Cooking::kFried, float cooked = 0,
           float boiled = 0) {
    constexpr int kPlaces = 14;
    constexpr float kStep = 1.08f;
    Quaternion rotation = Quaternion::Euler(turn.x, turn.y, turn.z);
    Bounds whole = food_->Whole();
    // Scaled by the whole food, not the piece, so pieces keep their size beside each other. A half
    // size of 1 gives 0.5; the lower limit of 0.2 keeps tiny foods from growing more than 2.5
    // times.
    float scale = 0.5f / std::max({whole.extents.x, whole.extents.y, whole.extents.z, 0.2f});
    MeshLists turned;
    // Measures the visible triangles as they will stand, turned and scaled. A corner that several
    // triangles use is added again, which does not change the box.
    for (uint32_t corner : mesh->triangles[0])
      turned.positions.push_back(rotation * mesh->positions[corner] * scale);
    Bounds box = turned.BoundsOfPositions();
    // Centres the row on x = 0: the places run from -6.5 * 1.08 = -7.02 to 7.02.
    Vector3 at((static_cast<float>(place_++) - (kPlaces - 1) / 2.0f) * kStep, 0, 0);
    auto object = SceneObject::Create("Piece");
    // Takes off the box's middle and its lowest point, so each piece stands on height 0 in the
    // middle of its place, wherever its origin lies.
    object->SetPosition(at - Vector3(box.center.x, box.Min().y, box.center.z));
    object->SetRotation(rotation);
    object->SetLocalScale({scale, scale, scale});
    auto renderer = object->Add<MeshRenderer>();
    renderer->SetSharedMesh(mesh);
    Ref<Material> material = food_->MakeMaterial(cooking);
    material->SetFloat("_Blend", cooked);
    material->SetFloat("_ModColorBlend", boiled);
    renderer->SetSharedMaterial(material);
  }

  Ref<FoodMesh> food_;
  MeshCutter cutter_;
  int place_ = 0;
};

// Draws one row after another on the same small display and joins the pixels. A food that cannot
// be read ends it before a picture is written.
void Draw(const std::string& folder, const std::string& out, const std::vector<std::string>& names) {
  if (!Display::Open({.width = kWidth, .height = kHeight, .headless = true, .samples = 4}))
    throw std::runtime_error("There is nothing to draw on.");
  StartRendering();
  std::vector<Ref<Shader>> shaders = Shader::Read(author::ReadWholeFile(folder + "/Food.shader"), "Food");
  std::vector<Color32> picture;
  for (const std::string& name : names) {
    Row row(Read(folder, name));
    row.Fill();
    std::vector<Color32> pixels = row.Draw();
    picture.insert(picture.begin(), pixels.begin(), pixels.end());  // rows go from the bottom up
  }
  author::WriteWholeFile(out,
                         ImageFile::EncodePng(picture, kWidth, kHeight * static_cast<int>(names.size())));
}

// Judges by the worst food: up to 5 bad cuts are accepted, more give 1. A food that fails counts
// as 280, so the check fails too, but the others are still tried.
int Check(const std::string& folder, const std::vector<std::string>& names) {
  int worst = 0;
  for (const std::string& name : names) {
    try {
      Ref<FoodMesh> food = Read(folder, name);
      if (food->triangles[1].empty()) continue;  // what has no inside is never cut
      int bad = CountBadCuts(*food, food->Whole());
      std::printf("  %d of 280 cuts leave open edges\n", bad);
      worst = std::max(worst, bad);
    } catch (const std::runtime_error& e) {
      std::printf("%s: %s\n", name.c_str(), e.what());
      worst = 280;
    }
  }
  return worst > 5 ? 1 : 0;
}

}  // namespace

// Ends with 2 for wrong usage, and with 1 for an error or a failed check.
int main(int argc, char** argv) {
  if (argc < 3) return std::fprintf(stderr, "usage: foods CONTENT/foods OUT.png|check [NAME...]\n"), 2;
  try {
    Types::AddFolders();
    std::string folder = argv[1], what = argv[2];
    std::vector<std::string> names(argv + 3, argv + argc);
    if (names.empty())
      for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".asset") names.push_back(file.path().stem());
    // Folders are listed in no fixed order; sorting gives the same rows each time, also for names
    // given by hand.
    std::sort(names.begin(), names.end());
    if (what == "check") return Check(folder, names);
    Draw(folder, what, names);
    return 0;
  } catch (const std::exception& e) {
    return std::fprintf(stderr, "%s\n", e.what()), 1;
  }
}
