// Whether its element is visible in the list around it, or less than one view away.
class NearSight : public Component {
 public:
  Property<bool> IsNear;

  void LateFrame() override {
    auto& view = Object().GetAbove<Scroll>()->Object();
    auto area = Object().Get<Panel>()->Area(), seen = view.Get<Panel>()->Area();
    if (area.Height <= 0) return;  // not laid out yet
    auto heightOf = [&](float y) { return view.ToLocal(Object().ToWorld({0, y, 0})).y - seen.Y; };
    IsNear.Set(heightOf(area.Y) < 2 * seen.Height && heightOf(area.Y + area.Height) > -seen.Height);
  }
};
FIELDS(NearSight, IsNear)
