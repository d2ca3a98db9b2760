/*
 * Holds the fixed texts that name platforms, portfolios, developers and product lines, for use as
 * keys when a portfolio is searched.
 */
#pragma once
// The names by which portfolios, product lines, developers and platforms are known. They compare exactly.

namespace MirelOmbrelPortfolios {

// The constants are plain char pointers, so == between two of them compares addresses. Portfolio
// takes them as std::string, which compares the letters.
struct PlatformIdentifier {
  static constexpr const char *iOS = "ios", *GooglePlay = "googleplay";
  // Answers "googleplay" whatever device the code runs on; the iOS name has to be passed by hand.
  static const char* GetCurrent() { return GooglePlay; }
};

struct PortfolioIdentifier {
  static constexpr const char *Alpha = "alpha", *Bravo = "bravo", *Charlie = "charlie";
};

struct ProductDeveloperIdentifier {
  static constexpr const char *Originator = "originator", *MirelPip = "mirelpip",
                              *VornaTaddle = "vornataddle";
};

struct ProductLineIdentifier {
  static constexpr const char *MirelPipBabble = "mirelpip-babble", *MirelPipCoiffure4 = "mirelpip-coiffure4",
                              *MirelPipSumdance = "mirelpip-sumdance",
                              *MirelPipLessonry = "mirelpip-lessonry",
                              *MirelPipVornalet = "mirelpip-vornalet",
                              *MirelPipTumbleton = "mirelpip-tumbleton",
                              *MirelPipWhiskerly = "mirelpip-whiskerly";
};

}  // namespace MirelOmbrelPortfolios
