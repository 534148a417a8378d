/*
 * Swaps the held view-model, initialising the new one before handlers can see it.
 */
namespace engine {

FIELDS(ContextHolder, Set)

void ContextHolder::Set(std::shared_ptr<Context> context) {
  if (context == _context) return;
  if (context) context->InitializeOnce();
  _context = std::move(context);
  OnChanged.Raise();
}

}  // namespace engine
