#pragma once
// What is wrong with the sources. All of it is gathered before the build stops.
#include <set>
#include <string>
#include <vector>

namespace author {

class Problems {
 public:
  void Add(const std::string& file, int line, const std::string& text);  // line 0: the file as a whole
  // A file that was made from others. Its faults follow from theirs, and are told only when these have none.
  void AddMadeFile(const std::string& file) { made_.insert(file); }
  bool Empty() const { return found_.empty(); }
  // "Hushwick/Room.scene:12: There is no class Ghots. Is it Ghost?", by file and line.
  std::vector<std::string> Lines() const;

 private:
  struct Problem {
    std::string file;
    int line;
    std::string text;
    auto operator<=>(const Problem&) const = default;
  };
  std::vector<Problem> found_;
  std::set<std::string> made_;
};

// The one of the known names that was probably meant: " Is it Ghost?", or nothing.
std::string Suggest(const std::string& written, const std::vector<std::string>& known);

}  // namespace author
