#pragma once
// The table of the screens for parents, which says what template belongs to which class.

namespace author {
class Catalog;
}

// Says which rows the table lacks, and which name a class that is no more.
void CheckScreens(author::Catalog& catalog);
