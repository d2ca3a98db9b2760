#pragma once
// For each figure that is written as text, a template with its bones, sockets and renderer: "Fox.asset" is
// placed as "Fox.template".
#include "tools/author/Packer.h"

author::PackAdditions::Files ListBodyTemplates(const author::Catalog& catalog);
