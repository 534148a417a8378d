namespace engine {

FIELDS(ItemList, Templates, InsertIndex)

Template ItemList::TemplateFor(const std::shared_ptr<Context>& item) {
  return Templates.empty() ? Template() : Templates.front();
}
void ItemList::Destroyed() {}

void FrameSteps::FillLists() {}

}  // namespace engine
