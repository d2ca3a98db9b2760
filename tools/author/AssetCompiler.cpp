/*
 * Builds an asset from its source: finds its class, compiles the base it names, if any, and lets
 * FieldCompiler start from the base's fields. Mistakes in class or base go to catalog.problems
 * with their line, and the result is null.
 */
#include "tools/author/AssetCompiler.h"

#include "tools/author/FieldCompiler.h"

namespace author {

using namespace engine;

std::shared_ptr<OwnAsset> CompileAsset(const Catalog& catalog, const Source& source, int depth) {
  const Type* type = catalog.ClassOf(source);
  const YAML::Node base = std::as_const(source.text)["base"];
  const Source* baseSource = base ? catalog.Find(base.Scalar(), source) : nullptr;
  // Each base adds 1 to depth, so assets that name each other as base end in a problem instead of
  // an endless recursion.
  if (base && (!baseSource || baseSource->kind != Source::Kind::kAsset || depth > 20)) {
    catalog.problems.Add(source.path, base.Mark().line + 1,
                         "It can't begin as a copy of " + base.Scalar() + ".");
    return nullptr;
  }
  if (!type || !type->make || type->component) {
    const YAML::Node name = std::as_const(source.text)["class"];
    catalog.problems.Add(
        source.path, name ? name.Mark().line + 1 : 1,
        name ? Catalog::MissingClass(name.Scalar(), false) : "It needs a class: \"class: Ghost\".");
    return nullptr;
  }
  // A base that gives null leaves this one to start from empty fields.
  std::shared_ptr<OwnAsset> known = baseSource ? CompileAsset(catalog, *baseSource, depth + 1) : nullptr;
  return FieldCompiler(catalog, source).CompileAsset(*type, source.text, known ? known->fields : Value());
}

}  // namespace author
