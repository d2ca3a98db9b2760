// Says which of the given pictures show nothing: all of one colour, give or take a little. Exit code 1 if any
// does.
#include <algorithm>
#include <cstdio>
#include <exception>
#include <fstream>
#include <iterator>

#include "engine/render/Texture.h"

using namespace engine;

static bool IsBlank(const char* path) {
  std::ifstream file(path, std::ios::binary);
  Ref<Texture> picture = Texture::FromBytes(std::string(std::istreambuf_iterator<char>(file), {}));
  const std::vector<Color32>& pixels = picture->Pixels();
  auto differs = [&](Color32 c) {
    return std::abs(c.r - pixels[0].r) + std::abs(c.g - pixels[0].g) + std::abs(c.b - pixels[0].b) > 12;
  };
  return std::none_of(pixels.begin(), pixels.end(), differs);
}

int main(int argc, char** argv) {
  int bad = 0;
  for (int i = 1; i < argc; ++i) {
    try {
      if (!IsBlank(argv[i])) continue;
      std::fprintf(stderr, "%s is blank.\n", argv[i]);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s: %s\n", argv[i], error.what());
    }
    bad = 1;
  }
  return bad;
}
