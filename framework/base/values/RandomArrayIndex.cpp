#include "framework/base/values/RandomArrayIndex.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Random.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;

namespace MirelUtils {

RandomArrayIndex::RandomArrayIndex(int count) : Indices(std::max(count, 0)) {
  std::iota(Indices.begin(), Indices.end(), 0);
  Shuffle();
}

void RandomArrayIndex::Shuffle() {
  for (int& index : Indices) std::swap(index, Indices[Random::Range(0, Count())]);
  DidShuffle(this);
}

int RandomArrayIndex::Advance() {
  int current = Current();
  Increment();
  return current;
}

int RandomArrayIndex::Next() {
  Increment();
  return Current();
}

void RandomArrayIndex::Increment() {
  int last = Current();
  if (++CurrentIndex < Count()) return;
  CurrentIndex = 0;
  Shuffle();
  if (Current() == last) std::swap(Indices.front(), Indices.back());
}

void RandomArrayIndex::Resize(int newCount, ResizeExtrasMode extrasHandling) {
  newCount = std::max(newCount, 0);
  if (newCount < Count()) Shrink(newCount);
  if (newCount > Count()) Grow(newCount, extrasHandling);
}

void RandomArrayIndex::Shrink(int newCount) {
  std::vector<int> kept;
  int current = 0;
  for (int i = 0; i < Count(); ++i) {
    // The current one keeps its place, or leaves it to the next one that stays.
    if (i == CurrentIndex && newCount > 0) current = static_cast<int>(kept.size()) % newCount;
    if (Indices[i] < newCount) kept.push_back(Indices[i]);
  }
  Indices = std::move(kept);
  CurrentIndex = current;
}

void RandomArrayIndex::Grow(int newCount, ResizeExtrasMode extrasHandling) {
  float usedShare =
      Count() == 0 ? 0.5f : static_cast<float>(2 * CurrentIndex + 1) / static_cast<float>(2 * Count());
  for (int added = Count(); added < newCount; ++added) {
    bool used = extrasHandling == ResizeExtrasMode::Used ||
                (extrasHandling == ResizeExtrasMode::Random && Random::Value() <= usedShare);
    int place = used ? 0 : Random::Range(std::min(CurrentIndex + 1, Count()), Count());
    Indices.insert(Indices.begin() + place, added);
    if (used && added > 0) ++CurrentIndex;
  }
}

void RandomArrayIndex::Validate() {
  std::vector<bool> present(Indices.size());
  for (int& index : Indices) {
    bool known = index >= 0 && index < Count();
    if (known && !present[index])
      present[index] = true;
    else
      index = -1;
  }
  auto missing = present.begin();
  for (int& index : Indices) {
    if (index >= 0) continue;
    missing = std::find(missing, present.end(), false);
    index = static_cast<int>(missing++ - present.begin());
  }
  CurrentIndex = Clamp(CurrentIndex, 0, std::max(Count() - 1, 0));
}

std::string RandomArrayIndex::ToJsonString(bool prettyPrint) const {
  return JsonConvert::SerializeObject(
      ToJson(), prettyPrint ? JsonConvert::Formatting::Indented : JsonConvert::Formatting::None);
}

RandomArrayIndex RandomArrayIndex::FromJson(const Json& json) {
  RandomArrayIndex index;
  index.Indices = json.indices;
  index.CurrentIndex = json.current;
  index.Validate();
  return index;
}

RandomArrayIndex RandomArrayIndex::FromJson(std::string_view text) {
  return FromJson(JsonConvert::DeserializeObject<Json>(text));
}

}  // namespace MirelUtils
