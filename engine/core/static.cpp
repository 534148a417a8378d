namespace engine::Statics {
namespace {
std::vector<Action>& Made() {
  static std::vector<Action> made;
  return made;
}
}  // namespace

void Add(Action clear) { Made().push_back(std::move(clear)); }

void ClearAll() {
  while (!Made().empty()) {  // clearing one may create others
    auto clear = std::move(Made().back());
    Made().pop_back();
    clear();
  }
}

}  // namespace engine::Statics
