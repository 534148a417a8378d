// Lays out a three by three grid in which one big picture takes a corner of two by two cells.
// Arrange moves on from the last corner, wrapping at four: LeftTop (1) plus 3 gives RightTop (0).
// The row and column away from that corner take the small cells, and the dummies fill the rest.
ENUM(BigCellArrangement, RightTop, LeftTop, RightBottom, LeftBottom)

// For a grid of three by three: a big picture covers four cells in a corner, each time a different one. Dummies keep
// those cells free.
class PhotoAppHallOfFameCellOrderRandomizer : public Component {
 public:
  Ref<SceneObject> BigCell;
  std::vector<Ref<SceneObject>> SmallCells, DummyCells;
  vec2 BigCellPadding{0};

  void Started() override { Arrange(); }
  void Arrange();

 private:
  BigCellArrangement _arrangement{};
};
FIELDS(PhotoAppHallOfFameCellOrderRandomizer, BigCell, SmallCells, DummyCells, BigCellPadding, Arrange)

void PhotoAppHallOfFameCellOrderRandomizer::Arrange() {
  using enum BigCellArrangement;
  constexpr int corners = 4, side = 3;
  _arrangement = BigCellArrangement((static_cast<int>(_arrangement) + Random::Int(1, corners)) % corners);
  bool isRight = _arrangement == RightTop || _arrangement == RightBottom;
  bool isTop = _arrangement == RightTop || _arrangement == LeftTop;

  int freeRow = isTop ? side - 1 : 0, freeColumn = isRight ? 0 : side - 1;
  // For RightTop the free row is 2 and the free column 0, so small cells take places 0, 3, 6, 7
  // and 8 and dummies 1, 2, 4 and 5. Five small cells and four dummies are needed, or at() throws.
  for (int place = 0, small = 0, dummy = 0; place < side * side; place++) {
    bool isFree = place / side == freeRow || place % side == freeColumn;
    auto& cell = isFree ? SmallCells.at(small++) : DummyCells.at(dummy++);
    cell->SetIndex(place);
  }

  vec2 corner(isRight, isTop);
  auto& panel = *BigCell->Get<Panel>();
  panel.Anchor = vec4(corner, corner);
  panel.Pivot = corner;
  // Turns the padding inward: a right or top corner gets a factor of -1, a left or bottom one +1.
  panel.Offset = BigCellPadding * (1.f - 2.f * corner);
}
