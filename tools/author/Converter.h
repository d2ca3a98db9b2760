#pragma once
// Turns drawings and scores into pictures and sounds, and makes what assets ask for, on all cores. What was
// converted before is taken from a folder.
#include <functional>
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
  void Ask(const Source& source) { jobs_.push_back({&source}); }
  // Something else that is made of a source. `input` holds all that has a say in what comes out.
  void Ask(const Source& source, std::string input, std::function<std::string()> make) {
    jobs_.push_back({&source, std::move(input), std::move(make)});
  }
  void Run();
  const Result& Of(const Source& source) const { return *results_.at(&source); }

 private:
  struct Job {
    const Source* source;
    std::string input;
    std::function<std::string()> make;
    Result result;
    std::string fault;
  };
  void Convert(Job& job) const;
  // Says how the source's bytes are made; false when they are taken as they are.
  bool Prepare(Job& job) const;
  const Catalog& catalog_;
  const AllPictureSettings& pictures_;
  std::string cache_;
  std::vector<Job> jobs_;
  std::map<const Source*, const Result*> results_;
};

}  // namespace author
