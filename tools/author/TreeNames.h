#pragma once
// Finds objects of a tree by name, as a reference in the text means them: the nearest one counts.
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "tools/author/Draft.h"

namespace author {

class TreeNames {
 public:
  explicit TreeNames(const Tree& tree);

  // Seen from an object or component: "." is the object itself, ".." the one above; "Arm" and "Body/Arm" are
  // looked for below it, then below the one above it, and so on. Null when there is none; throws
  // std::invalid_argument when several are equally near.
  const ObjectDraft* Find(int thing, std::string_view path) const;
  const ObjectDraft* Owner(int thing) const { return places_[ownerOf_.at(thing)].object; }
  std::vector<std::string> Names() const;

 private:
  struct Place {
    const ObjectDraft* object;  // none: above all roots
    int above;
    std::vector<int> below;
  };
  int Add(const ObjectDraft& object, int above);
  int Exact(int place, std::string_view path) const;
  void Search(int place, std::string_view path, std::vector<int>& found) const;
  std::string Path(int place) const;
  std::vector<Place> places_;
  std::map<int, int> ownerOf_;
};

}  // namespace author
