// Draws flip-books as pictures: puppet CONTENT_FOLDER OUT.png NAME... shows some frames of each, a row a
// flip-book. CONTENT_FOLDER is what the content was packed into. Without names it lists all flip-books with
// their seconds.
#include <cstdio>
#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/render/ImageFile.h"
#include "modules/Hushwick/animation/MeshAnimationAsset.h"
#include "tools/author/WholeFile.h"

using namespace engine;

namespace {

// Nine cells of 200 pixels make a picture 1800 wide. It is drawn 5400 wide, and each final pixel
// is the mean of 3 by 3.
constexpr int kCell = 200, kFrames = 9, kFiner = 3;  // drawn finer, then made smaller
constexpr float kUnits = 2.3f;                       // that fit into a cell

// A canvas in the finer size. Draw places a mesh in a cell, Fill paints its triangles over what is
// there, and Write shrinks the whole and saves it. There is no depth: what is drawn later covers
// what came before.
class Sheet {
 public:
  explicit Sheet(int rows) : width_(kCell * kFrames * kFiner), height_(kCell * rows * kFiner) {
    // The casts come before the product, so it isn't computed as an int.
    pixels_.assign(static_cast<size_t>(width_) * static_cast<size_t>(height_), Color32(0x3B, 0x2E, 0x70));
  }

  void Draw(const Mesh& mesh, int column, int row, const Bounds& around) {
    float scale = kCell * kFiner / kUnits;
    // y grows upwards, so row 0 lies at the greatest y: with two rows the canvas is 1200 high and
    // the middle of row 0 is at 900.
    Vector2 middle = {(static_cast<float>(column) + 0.5f) * kCell * kFiner,
                      static_cast<float>(height_) - (static_cast<float>(row) + 0.5f) * kCell * kFiner};
    // Only the height is centred. x = 0 stays in the middle of the cell, so a step sideways can be
    // seen.
    float lift = around.center.y;
    // Only the mesh's first list of triangles is drawn.
    const std::vector<uint32_t>& corners = mesh.triangles[0];
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
      Vector2 at[3];
      for (size_t k = 0; k < 3; ++k)
        at[k] = middle + (mesh.positions[corners[i + k]].XY() - Vector2(0, lift)) * scale;
      // The normals are read as half the colour, so 0.25 gives 0.5. The first corner colours the
      // whole triangle. An alpha of 255 gives 0.5, and a mesh without colours gives 1.
      Vector3 color = mesh.normals[corners[i]] * 2;
      Fill(at,
           Color(color.x, color.y, color.z, mesh.colors.empty() ? 1 : mesh.colors[corners[i]].a / 510.0f));
    }
  }

  void Write(const std::string& path) const {
    int width = width_ / kFiner, height = height_ / kFiner;
    std::vector<Color32> small;
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        Color sum(0, 0, 0, 0);
        for (int i = 0; i < kFiner * kFiner; ++i)
          sum = sum + Color(pixels_[Index(x * kFiner + i % kFiner, y * kFiner + i / kFiner)]);
        small.push_back(sum * (1.0f / (kFiner * kFiner)));
      }
    author::WriteWholeFile(path, ImageFile::EncodePng(small, width, height));
  }

 private:
  size_t Index(int x, int y) const {
    return static_cast<size_t>(y) * static_cast<size_t>(width_) + static_cast<size_t>(x);
  }

  void Fill(const Vector2* at, const Color& color) {
    // Positive when p lies to the left of the way from a to b, negative to the right, zero on the
    // line.
    auto side = [](Vector2 a, Vector2 b, Vector2 p) {
      return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);
    };
    int left = FloorToInt(std::min({at[0].x, at[1].x, at[2].x})),
        right = CeilToInt(std::max({at[0].x, at[1].x, at[2].x}));
    int low = FloorToInt(std::min({at[0].y, at[1].y, at[2].y})),
        high = CeilToInt(std::max({at[0].y, at[1].y, at[2].y}));
    // Cut off at the edges of the canvas, not of the cell: a large mesh reaches into its
    // neighbours.
    for (int y = std::max(low, 0); y <= std::min(high, height_ - 1); ++y)
      for (int x = std::max(left, 0); x <= std::min(right, width_ - 1); ++x) {
        Vector2 p{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
        float a = side(at[0], at[1], p), b = side(at[1], at[2], p), c = side(at[2], at[0], p);
        // Outside means that the signs differ. Testing for both fills triangles of either winding;
        // a pixel's middle on an edge counts as inside.
        if ((a < 0 || b < 0 || c < 0) && (a > 0 || b > 0 || c > 0)) continue;
        Color32& pixel = pixels_[Index(x, y)];
        // The alpha serves as the weight of the blend, while the colour itself goes in opaque.
        pixel = Lerp(Color(pixel), color.WithAlpha(1), color.a);
      }
  }

  int width_, height_;
  std::vector<Color32> pixels_;
};

}  // namespace

int main(int argc, char** argv) {
  if (argc < 2) return std::fprintf(stderr, "usage: puppet CONTENT_FOLDER [OUT.png NAME...]\n"), 2;
  Types::AddFolders();
  std::string folder = argv[1];
  if (!Resources::Open(folder + "/store")) return 1;
  std::shared_ptr<Bundle> bundle = Bundle::Open(folder + "/hushwick-resources");
  if (!bundle) return 1;
  auto find = [&](const std::string& path) { return bundle->Load<Hushwick::MeshAnimationAsset>(path); };
  // Without a name it lists, even if OUT.png is given.
  if (argc < 4) {
    for (const std::string& path : bundle->AssetPaths())
      if (path.find("/MeshAnimations/") != std::string::npos)
        if (auto book = find(path))
          std::printf("%-44s %5.2f s  %4d vertices\n", book->Name().c_str(), book->Duration,
                      book->FrameMesh(0)->VertexCount());
    return 0;
  }
  Sheet sheet(argc - 3);
  for (int row = 0; row < argc - 3; ++row) {
    Ref<Hushwick::MeshAnimationAsset> book = find(std::string("Hushwick/MeshAnimations/") + argv[row + 3]);
    // Ends before Write, so one wrong name means that no picture is written.
    if (!book) return std::fprintf(stderr, "There is no flip-book %s.\n", argv[row + 3]), 1;
    // Spreads the nine columns from the first frame to the last: 25 frames give 0, 3, 6 and so on
    // to 24. A book with fewer than nine repeats some.
    for (int column = 0; column < kFrames; ++column)
      sheet.Draw(*book->FrameMesh(column * (book->FrameCount() - 1) / (kFrames - 1)), column, row,
                 book->Bounds());
  }
  sheet.Write(argv[2]);
  return 0;
}
