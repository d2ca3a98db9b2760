#pragma once
// The places of a list in a shuffled order, each once a round, and never the same one twice in a row.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace MirelUtils {

class RandomArrayIndex {
 public:
  struct Json {
    int current = 0;
    std::vector<int> indices;
    void Fields(engine::FieldVisitor& f) { f("current", current), f("indices", indices); }
  };
  // Whether places that are new count as seen in this round.
  enum class ResizeExtrasMode { Used = 1, Unused = 2, Random = 3 };

  explicit RandomArrayIndex(int count = 0);

  // All three need a place to give: an empty list throws std::out_of_range.
  int Current() const { return Indices.at(CurrentIndex); }
  int Advance();  // gives the current one, then steps
  int Next();     // steps, then gives the current one
  void Increment();

  int Count() const { return static_cast<int>(Indices.size()); }
  void Resize(int newCount, ResizeExtrasMode extrasHandling);
  engine::Event<RandomArrayIndex*> DidShuffle;

  Json ToJson() const { return {CurrentIndex, Indices}; }
  std::string ToJsonString(bool prettyPrint = false) const;
  // Repairs what can't be right.
  static RandomArrayIndex FromJson(const Json& json);
  static RandomArrayIndex FromJson(std::string_view text);

 private:
  void Shuffle();
  void Validate();
  void Shrink(int newCount);
  void Grow(int newCount, ResizeExtrasMode extrasHandling);
  std::vector<int> Indices;
  int CurrentIndex = 0;
};

}  // namespace MirelUtils
