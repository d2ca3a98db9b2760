#include "tools/author/ReadAsset.h"

#include <stdexcept>

#include "engine/content/ObjectReader.h"
#include "engine/core/Text.h"
#include "tools/author/EntryWriter.h"
#include "tools/author/FieldCompiler.h"

namespace author {

using namespace engine;

Ref<Asset> ReadAsset(const std::string& folder, const std::string& path) {
  Problems problems;
  Catalog catalog(folder, problems);
  Source from;
  const Source* source = catalog.Find(path, from);
  if (!source) throw std::runtime_error("There is no " + folder + "/" + path + ".");
  const Type* type = catalog.ClassOf(*source);
  if (!type || !type->make || type->component) throw std::runtime_error(path + " has no known class.");
  std::string bytes =
      EntryWriter::Write(FieldCompiler(catalog, *source).CompileAsset(*type, source->text, {})).bytes;
  if (!problems.Empty()) throw std::runtime_error(Join(problems.Lines(), "\n"));
  ObjectReader reader(bytes, [](const Hash128&) -> Object* { return nullptr; });
  reader.Make(false);
  reader.Fill();
  return reader.MainAsset();
}

}  // namespace author
