/*
 * Splits the type of a member function pointer into its class, result, plain value types and
 * parameter count; const methods inherit the same answers.
 */
#pragma once

namespace engine {

template <class M>
struct MethodTraits;
template <class R, class C, class... P>
struct MethodTraits<R (C::*)(P...)> {
  using Class = C;
  using Result = R;
  using Values = std::tuple<std::remove_cvref_t<P>...>;
  static constexpr int Count = sizeof...(P);
};
template <class R, class C, class... P>
struct MethodTraits<R (C::*)(P...) const> : MethodTraits<R (C::*)(P...)> {};

}  // namespace engine
