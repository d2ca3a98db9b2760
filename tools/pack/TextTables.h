#pragma once
// One file with the texts of all languages, for toys that ask LocaleService. A folder's Texts.yaml says what
// is in it: its guid, the string tables by the languages that they are for, and, under `latin`, whose Latin
// names make up one more language.
#include "tools/author/Catalog.h"

void AddTextTables(author::Catalog& catalog);
