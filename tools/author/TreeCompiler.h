#pragma once
// Turns scenes and templates into object trees: bases first, then what is added to them and changed in them.
#include <map>
#include <memory>
#include <string>

#include "tools/author/Catalog.h"
#include "tools/author/Draft.h"

namespace author {

class TreeCompiler {
 public:
  explicit TreeCompiler(const Catalog& catalog) : catalog_(catalog) {}
  // Once for each file. Null when it is asked for while its own bases are compiled.
  const Tree* Compile(const Source& source);

 private:
  class File;
  const Catalog& catalog_;
  std::map<const Source*, std::unique_ptr<Tree>> trees_;
};

}  // namespace author
