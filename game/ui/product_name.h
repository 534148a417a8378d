#pragma once

// Of a menu or an ingredient.
inline std::string ProductTermOf(int productIndex) { return fmt::format("Product/{}", productIndex); }
inline std::string ProductNameOf(int productIndex) { return Localization::Text(ProductTermOf(productIndex)); }
