#pragma once
// Turns drawings and scores into pictures and sounds, on all cores. What was converted before is taken from a
// folder.
#include <map>
#include <string>
#include <vector>

#include "tools/author/Catalog.h"
#include "tools/author/PictureSettings.h"

namespace author {

class Converter {
 public:
  Converter(const Catalog& catalog, const AllPictureSettings& pictures, std::string cacheFolder)
      : catalog_(catalog), pictures_(pictures), cache_(std::move(cacheFolder)) {}

  struct Result {
    std::string bytes;
    float scale = 1;  // pixels a unit of the drawing
  };
  void Ask(const Source& source) { jobs_.push_back({&source, {}, {}}); }
  void Run();
  const Result& Of(const Source& source) const { return *results_.at(&source); }

 private:
  struct Job {
    const Source* source;
    Result result;
    std::string fault;
  };
  void Convert(Job& job) const;
  const Catalog& catalog_;
  const AllPictureSettings& pictures_;
  std::string cache_;
  std::vector<Job> jobs_;
  std::map<const Source*, const Result*> results_;
};

}  // namespace author
