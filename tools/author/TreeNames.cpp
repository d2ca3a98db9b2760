/*
 * Numbers the objects of a tree once, parents before children, and answers later lookups from
 * those numbers. Place 0 stands above all roots and has no object, so climbing ends there and the
 * list of names starts at 1. Components share the place of their object. The places point into the
 * tree, which must outlive them and keep its objects where they are.
 */
#include "tools/author/TreeNames.h"

namespace author {

TreeNames::TreeNames(const Tree& tree) {
  places_.push_back({nullptr, -1, {}});
  for (const ObjectDraft& root : tree.roots) Add(root, 0);
}

int TreeNames::Add(const ObjectDraft& object, int above) {
  int place = static_cast<int>(places_.size());
  places_.push_back({&object, above, {}});
  places_[above].below.push_back(place);
  ownerOf_[object.thing] = place;
  for (const ComponentDraft& component : object.components) ownerOf_[component.thing] = place;
  for (const ObjectDraft& child : object.children) Add(child, place);
  return place;
}

// Goes on to the next child when a name fits but the rest of the path does not: with two children
// "Arm", "Arm/Hand" is found below the second if the first has no Hand.
int TreeNames::Exact(int place, std::string_view path) const {
  size_t slash = path.find('/');
  for (int child : places_[place].below) {
    if (places_[child].object->name != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return child;
    if (int found = Exact(child, path.substr(slash + 1)); found >= 0) return found;
  }
  return -1;
}

void TreeNames::Search(int place, std::string_view path, std::vector<int>& found) const {
  if (int exact = Exact(place, path); exact >= 0) found.push_back(exact);
  for (int child : places_[place].below) Search(child, path, found);
}

const ObjectDraft* TreeNames::Find(int thing, std::string_view path) const {
  int from = ownerOf_.at(thing);
  // Leading dots fix the start, and what follows them must lie right there: "../Arm" seen from
  // Body/Leg is Body/Arm, not an Arm deeper down or further up.
  for (; path == "." || path.starts_with("./") || path == ".." || path.starts_with("../");) {
    if (path.starts_with("..")) from = places_[from].above;
    if (from <= 0) return nullptr;
    size_t slash = path.find('/');
    if (slash == std::string_view::npos) return places_[from].object;
    path.remove_prefix(slash + 1);
    if (path != "." && !path.starts_with(".")) {
      int exact = Exact(from, path);
      return exact < 0 ? nullptr : places_[exact].object;
    }
  }
  // Each step up widens the search until place 0 takes in the whole tree. A path that starts
  // directly below wins over deeper ones, so several hits count only without it.
  for (int at = from; at >= 0; at = places_[at].above) {
    if (int exact = Exact(at, path); exact >= 0) return places_[exact].object;
    std::vector<int> found;
    Search(at, path, found);
    if (found.size() > 1)
      throw std::invalid_argument("Several objects are called " + std::string(path) + ": " + Path(found[0]) +
                                  " and " + Path(found[1]) + ". Write more of the path.");
    if (!found.empty()) return places_[found[0]].object;
    if (at > 0 && places_[at].object->name == path) return places_[at].object;
  }
  return nullptr;
}

std::string TreeNames::Path(int place) const {
  std::string name = places_[place].object->name;
  return places_[place].above > 0 ? Path(places_[place].above) + "/" + name : name;
}

std::vector<std::string> TreeNames::Names() const {
  std::vector<std::string> names;
  for (size_t i = 1; i < places_.size(); ++i) names.push_back(places_[i].object->name);
  return names;
}

}  // namespace author
