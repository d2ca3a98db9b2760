/*
 * Gathers faults for one report and looks for the known name that is closest to a misspelt one.
 */
#include "tools/author/Problems.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Text.h"

namespace author {

void Problems::Add(const std::string& file, int line, const std::string& text) {
  found_.push_back({file, line, text});
}

std::vector<std::string> Problems::Lines() const {
  std::vector<Problem> sorted = found_;
  std::sort(sorted.begin(), sorted.end());
  // unique() only compares neighbours, so it needs the sorted order.
  sorted.erase(std::unique(sorted.begin(), sorted.end()), sorted.end());
  auto isMade = [this](const Problem& p) { return made_.contains(p.file); };
  if (!std::all_of(sorted.begin(), sorted.end(), isMade)) std::erase_if(sorted, isMade);
  std::vector<std::string> lines;
  for (const Problem& p : sorted)
    lines.push_back(p.file + (p.line ? ":" + std::to_string(p.line) : "") + ": " + p.text);
  return lines;
}

// How many letters must be changed, added or left out.
static size_t Distance(const std::string& a, const std::string& b) {
  // One row of the edit table: row[j] is the distance from the letters of `a` so far to the first
  // j of `b`. `diagonal` keeps the last row's value at j, which has been overwritten by then.
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (size_t i = 0; i < a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i + 1);
    for (size_t j = 0; j < b.size(); ++j) {
      size_t changed = diagonal + (a[i] != b[j]);
      diagonal = row[j + 1];
      row[j + 1] = std::min({changed, row[j] + 1, diagonal + 1});
    }
  }
  return row.back();
}

std::string Suggest(const std::string& written, const std::vector<std::string>& known) {
  std::string best;
  // Longer names may differ more. "Ghots" has 5 letters, so the limit is 5 / 3 + 2 = 3, and
  // "Ghost", 2 changes away, is found. Among equals the first stays.
  size_t least = written.size() / 3 + 2;
  for (const std::string& name : known)
    if (size_t distance = Distance(engine::ToLower(written), engine::ToLower(name)); distance < least) {
      least = distance;
      best = name;
    }
  return best.empty() ? "" : " Is it " + best + "?";
}

}  // namespace author
