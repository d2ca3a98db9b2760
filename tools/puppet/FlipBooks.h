#pragma once
// The flip-books that puppets act. A module's puppets/FlipBooks.yaml says which; each becomes an asset of its
// own.
#include "tools/author/Packer.h"

author::PackAdditions::Files ListFlipBooks(const author::Catalog& catalog);
