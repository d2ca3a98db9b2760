// Draws rooms as they are packed: room CONTENT_FOLDER OUT.png 1280x720 Periodo/rooms/views/Lab... puts the
// pictures of all views that are named beside each other. A folder stands for all views in it.
#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/content/ContentPath.h"
#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "engine/device/Screen.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/ImageFile.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "tools/author/WholeFile.h"

using namespace engine;

namespace {

// A grid of equally large pictures, filled from the top left in the order of Add. Its size is
// fixed at the start, so `count` has to cover every Add to come.
struct Sheet {
  Sheet(int width, int height, int count)
      : width(width), height(height), columns(std::clamp(count, 1, width > height ? 3 : 5)) {
    // Rounds up: seven wide pictures take 3 columns and (7 + 2) / 3 = 3 rows, and two cells stay
    // empty.
    int rows = (count + columns - 1) / columns;
    pixels.resize(static_cast<size_t>(width) * columns * height * rows);
  }
  void Add(const Texture& picture) {
    int rows = static_cast<int>(pixels.size()) / (width * columns * height);
    // The lines of pixels run from the bottom up, so the first row of pictures has the greatest
    // offset. With 3 columns and 3 rows, picture 4 goes to column 1 and starts at one height.
    int left = next % columns * width, low = (rows - 1 - next / columns) * height;
    // Copies line by line, taking the picture's lines to be as long as the sheet's cells; it has
    // to have the size given to the constructor.
    for (int y = 0; y < height; ++y)
      std::copy_n(&picture.Pixels()[static_cast<size_t>(y) * width], width,
                  &pixels[static_cast<size_t>(low + y) * width * columns + left]);
    ++next;
  }
  int width, height, columns, next = 0;
  std::vector<Color32> pixels;
};

// Counts what is visible at the moment of the call, so Draw calls it while the room still stands.
// A mesh shared by several renderers counts once for each.
size_t Triangles() {
  size_t all = 0;
  for (Renderer* renderer : Renderer::All())
    if (auto mesh = dynamic_cast<MeshRenderer*>(renderer); mesh && mesh->IsVisible() && mesh->SharedMesh())
      for (const std::vector<uint32_t>& list : mesh->SharedMesh()->triangles) all += list.size() / 3;
  return all;
}

// Opens the display and the content, gathers the views, and only then makes the sheet, whose grid
// needs their number. Any failure throws before the file is written, and main prints the message.
void Draw(const std::string& folder, const std::string& out, const std::string& size,
          std::vector<std::string> paths) {
  Display::Options options;
  options.headless = true;
  options.samples = 4;
  // sscanf returns how many numbers it read: 2 for 1280x720, but 1 for 1280.
  if (std::sscanf(size.c_str(), "%dx%d", &options.width, &options.height) != 2)
    throw std::runtime_error("The size is written like 1280x720.");
  if (!Display::Open(options)) throw std::runtime_error("There is nothing to draw on.");
  StartRendering();
  if (!Resources::Open(folder + "/store")) throw std::runtime_error("There is no content in " + folder + ".");
  // Only the first path decides which bundle is opened, so all views have to belong to one toy.
  // Periodo/rooms/views/Lab leads to periodo-resources.
  std::string toy = Split(paths.at(0), '/')[0], name = ToLower(toy) + "-resources";
  std::shared_ptr<Bundle> bundle = Bundle::Open(folder + "/" + name);
  if (!bundle) throw std::runtime_error("There is no " + name + ".");
  std::vector<std::string> views;
  for (std::string path : paths) {
    path = ContentPath::ToAssetPath(path);
    // The slash keeps a folder Lab from also matching Lab2. A view that is named twice is drawn
    // twice.
    for (const std::string& known : bundle->AssetPaths())
      if (known == path + ".template" || (known.starts_with(path + "/") && known.ends_with(".template")))
        views.push_back(known);
  }
  if (views.empty()) throw std::runtime_error("No such view.");
  Sheet sheet(options.width, options.height, static_cast<int>(views.size()));
  for (const std::string& view : views) {
    // The rooms take turns in one world, so the last one has to go before the next is put in.
    World::Reset();
    auto room = bundle->Load<SceneObject>(view);
    if (!room) throw std::runtime_error(view + " can't be loaded.");
    Instantiate(room);
    Frame::Run(kFixedFrame, 2);
    sheet.Add(*Graphics::CaptureScreen());
    std::printf("%-50s %6zu triangles\n", view.c_str(), Triangles());
  }
  author::WriteWholeFile(
      out, ImageFile::EncodePng(sheet.pixels, sheet.width * sheet.columns,
                                static_cast<int>(sheet.pixels.size()) / (sheet.width * sheet.columns)));
}

}  // namespace

int main(int argc, char** argv) {
  // At least one view is required, which Draw relies on when it takes the first path.
  if (argc < 5) return std::fprintf(stderr, "usage: room CONTENT_FOLDER OUT.png 1280x720 VIEW...\n"), 2;
  Types::AddFolders();
  try {
    Draw(argv[1], argv[2], argv[3], {argv + 4, argv + argc});
    return 0;
  } catch (const std::exception& e) {
    return std::fprintf(stderr, "%s\n", e.what()), 1;
  }
}
