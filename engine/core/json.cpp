// Explicit instantiations of nlohmann's insertion-ordered JSON type with its serializer, and of
// the parser and lexer that read from std::string iterators, so their code is generated here.
template class nlohmann::basic_json<nlohmann::ordered_map>;
template class nlohmann::detail::serializer<nlohmann::ordered_json>;
template class nlohmann::detail::parser<nlohmann::ordered_json,
                                        nlohmann::detail::iterator_input_adapter<std::string::const_iterator>>;
template class nlohmann::detail::lexer<nlohmann::ordered_json,
                                       nlohmann::detail::iterator_input_adapter<std::string::const_iterator>>;
