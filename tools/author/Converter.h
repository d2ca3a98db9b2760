#pragma once
// Turns drawings and scores into pictures and sounds, on all cores. What was converted before is taken from a folder.
#include <map>
#include <string>
#include <vector>

#include "tools/author/Catalog.h"

namespace author {

class Converter {
 public:
  Converter(const Catalog& catalog, std::string cacheFolder) : catalog_(catalog), cache_(std::move(cacheFolder)) {}

  struct Result {
    std::string bytes;
    float scale = 1;                   // pixels a unit of the drawing
  };
  // `scale`: pixels a unit; 0: as it suits.
  void Ask(const Source& source, float scale = 0) { jobs_.push_back({&source, scale, {}, {}}); }
  void Run();
  const Result& Of(const Source& source) const { return *results_.at(&source); }

 private:
  struct Job {
    const Source* source;
    float scale;
    Result result;
    std::string fault;
  };
  void Convert(Job& job) const;
  const Catalog& catalog_;
  std::string cache_;
  std::vector<Job> jobs_;
  std::map<const Source*, const Result*> results_;
};

}  // namespace author
