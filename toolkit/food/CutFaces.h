#pragma once
// Fills what a cut lays bare: from the lines in which a plane meets the walls between matters to triangles,
// in the plane's own two dimensions.
#include <array>
#include <cstdint>
#include <vector>

namespace Toolkit {

class CutFaces {
 public:
  struct Triangle {
    std::array<int, 3> points;  // to the left around
    int matter;
  };
  struct Loop {
    std::vector<int> points;
    double area;  // negative: a hole
    int matter;
  };

  void Clear();
  int AddPoint(double x, double y);
  void AddLine(int from, int to, int matter);  // the matter lies on its left
  // Joins the lines of each matter.
  const std::vector<Loop>& Trace();
  const std::vector<Triangle>& Fill();

 private:
  struct Point {
    double x, y;
  };
  struct Line {
    int from, to, matter;
  };
  // A corner of an outline that is being cut up; neighbours by their number.
  struct Corner {
    Point at;
    int point, before, after;
  };

  Loop Follow(int line);
  int NextLine(int line, int start) const;
  bool Holds(const Loop& loop, const Point& point) const;
  const Loop* HolderOf(const Loop& hole) const;
  void Fill(const Loop& outline, const std::vector<const Loop*>& holes);
  int AddRing(const Loop& loop);
  void JoinHole(int hole, int outline);
  int FindBridge(int hole, int outline) const;
  double Area(int a, int b, int c) const;
  bool SeesInwards(int from, int to) const;
  bool IsEar(int corner, int pass) const;
  void CutEars(int corner, int matter);
  void TurnEdges(size_t firstTriangle);

  std::vector<Point> points_;
  std::vector<Line> lines_;
  std::vector<int> firstLine_, linesFrom_;  // the lines that begin at each point
  std::vector<char> used_;
  std::vector<Loop> loops_;
  std::vector<Corner> corners_;
  std::vector<Triangle> triangles_;
};

}  // namespace Toolkit
