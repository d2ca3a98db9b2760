// Packs the content: pack CONTENT_FOLDER OUT_FOLDER
#include <cstdio>
#include <exception>

#include "engine/core/Type.h"
#include "tools/author/Packer.h"
#include "tools/pack/Maps.h"

// Exits with 0 when there are no problems, 1 for problems or an exception, and 2 for wrong
// arguments. Each problem is printed behind the content folder, so it reads as a path.
int main(int argc, char** argv) {
  if (argc != 3) return std::fprintf(stderr, "usage: pack CONTENT_FOLDER OUT_FOLDER\n"), 2;
  try {
    engine::Types::AddFolders();
    auto problems = author::PackContent(argv[1], argv[2], Maps());
    for (const std::string& problem : problems) std::fprintf(stderr, "%s/%s\n", argv[1], problem.c_str());
    return problems.empty() ? 0 : 1;
  } catch (const std::exception& e) {
    return std::fprintf(stderr, "%s\n", e.what()), 1;
  }
}
