// Creates the view-model of its object, for the scenes of tools, where no registry of windows provides one.
class OwnContext : public Component {
 public:
  std::string ClassName;

  void Created() override { Object().Get<ContextHolder>()->Set(Context::Create(ClassName)); }
};

FIELDS(OwnContext, ClassName)
