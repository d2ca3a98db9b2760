#pragma once
// A configuration asset's file with all that its bases say.
#include <memory>

#include "tools/author/Catalog.h"
#include "tools/author/Value.h"

namespace author {

// Null when the class is unknown; the catalog's problems say so.
std::shared_ptr<OwnAsset> CompileAsset(const Catalog& catalog, const Source& source, int depth = 0);

}  // namespace author
