/*
 * Turns the JSON texts of the data tables into typed rows and settings. ProcessData takes the
 * names one by one: Parse makes a list of rows from the stored text, then ReadTable or ReadSheet
 * matches the JSON names with the fields from FieldsOf and writes the cells. A fault gains its
 * column, row number and table name on its way up. During ProcessData the first fault ends the
 * load with an exception, while GetChart reports it and goes on with the next row. The texts must
 * have been added with AddDataTableJson before ProcessData runs.
 */
#include "game/data/data_container.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_manager.h"

namespace {
// ---- rows

// An empty text in a column of these types counts as a missing cell. In other columns it is a text, or an error.
bool MayBeEmpty(const Field& column) {
  static const std::unordered_set<std::type_index> types = {typeid(int),
                                                            typeid(float),
                                                            typeid(double),
                                                            typeid(bool),
                                                            typeid(ItemType),
                                                            typeid(DataTable::GenderType),
                                                            typeid(DataTable::ShopResetType),
                                                            typeid(DataTable::StorySpeakerType),
                                                            typeid(DataTable::StoryTextAnchor)};
  return types.contains(column.Type);
}

// The result points into the given vector, which must therefore outlive it. The callers here keep
// their vectors in statics.
const Field* FindExactColumn(const std::vector<Field>& columns, const std::string& name) {
  auto column = std::ranges::find(columns, name, &Field::Name);
  return column == columns.end() ? nullptr : &*column;
}

// An exact match wins, so columns whose names differ only in case stay distinguishable. Otherwise
// the first match without regard to case is taken: "cafeid" finds "CafeId".
const Field* FindColumn(const std::vector<Field>& columns, const std::string& name) {
  if (auto column = FindExactColumn(columns, name)) return column;
  auto isSame = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
  auto column =
      std::ranges::find_if(columns, [&](const Field& it) { return std::ranges::equal(it.Name, name, isSame); });
  return column == columns.end() ? nullptr : &*column;
}

void WriteCell(const Field& column, void* row, const Json& value) {
  try {
    // This compares with JSON texts, so only the quoted "0" and "1" are caught here. The numbers 0
    // and 1 go on to Write.
    if (column.Type == typeid(bool) && (value == "0" || value == "1")) ThrowUnfit(value, "true or false");
    column.Access->Write(column.In(row), value);
  } catch (const std::exception& error) {
    // Adds the column name here because the code further up no longer knows it.
    throw std::runtime_error(fmt::format("column \"{}\": {}", column.Name, error.what()));
  }
}

void ReadCells(const std::vector<Field>& columns, void* row, const Json& cells) {
  // The message has no subject because ForEachRow puts the table and the row number in front of
  // it.
  if (!cells.is_object()) throw std::runtime_error("is no object");
  for (const auto& [name, value] : cells.items()) {
    const Field* column = FindColumn(columns, name);
    // A skipped cell leaves the default value of the row's member. An empty text is skipped for an
    // int column, for example, but written to a text column.
    if (!column || value.is_null() || (value == "" && MayBeEmpty(*column))) continue;
    WriteCell(*column, row, value);
  }
}

// ---- tables

template <class Key>
std::string KeyText(const Key& key) {
  if constexpr (NamedEnum<Key>)
    return EnumName(key);
  else
    return fmt::format("{}", key);
}

template <class Key, class Value>
void AddKey(OrderedMap<Key, Value>& table, const Key& key, Value value) {
  // The check is on the key as text: the number 0 becomes "0" and is a valid key, while an empty
  // string is not.
  if (KeyText(key).empty()) throw std::runtime_error("has no key");
  if (!table.emplace(key, std::move(value)).second) throw std::runtime_error("repeats the key " + KeyText(key));
}

template <class Key, class Row>
void AddRow(OrderedMap<Key, Row>& table, Row row) {
  // The key is read in a statement of its own. Inside the call below, the row could already be
  // moved from when GetKey runs.
  Key key = row.GetKey();
  AddKey(table, key, std::move(row));
}

// For tables with two keys. The second key must be unique only within its first key: (1, 1) and
// (2, 1) can both exist, but another (1, 1) is a fault.
template <class Key, class Row>
void AddRow(OrderedMap<Key, OrderedMap<int, Row>>& table, Row row) {
  Key key = row.GetKey();
  int secondKey = row.GetSecondKey();
  AddKey(table[key], secondKey, std::move(row));
}

// These two overloads have no body, because they are used only inside decltype. They tell
// ReadTable the row type of a flat or a nested table.
template <class Key, class Row>
Row RowOf(const OrderedMap<Key, Row>&);
template <class Key, class Row>
Row RowOf(const OrderedMap<Key, OrderedMap<int, Row>>&);

using OnFault = std::function<void(const std::string& fault)>;

void Throw(const std::string& fault) { throw std::runtime_error(fault); }

// Whether reading goes on after a bad row depends on onFault. If it throws, as the default does,
// the exception leaves the loop. If it returns, the next row is read.
void ForEachRow(const std::string& table, const Json& rows, const std::function<void(const Json& row)>& read,
                const OnFault& onFault = Throw) {
  // Rows count from 1, so the first element of the JSON list is reported as row 1.
  int number = 0;
  for (const Json& row : rows) {
    ++number;
    try {
      read(row);
    } catch (const std::exception& error) {
      onFault(fmt::format("Table \"{}\", row {}, {}", table, number, error.what()));
    }
  }
}

// A misspelt column does no harm, but its values are ignored.
void WarnOfUnknownColumns(const std::string& table, const Json& rows, const std::vector<Field>& columns) {
  // A set, so that a column that occurs in a thousand rows is named once in the warning.
  std::set<std::string> unknown;
  for (const Json& row : rows) {
    for (const auto& [name, value] : row.items()) {
      if (!FindColumn(columns, name)) unknown.insert(name);
    }
  }
  if (!unknown.empty())
    Log::Warning("[DATA CONTAINER] Table \"{}\" has columns that nothing reads: {}", table, fmt::join(unknown, ", "));
}

template <class Table>
Table ReadTable(const std::string& name, const Json& rows, const OnFault& onFault = Throw) {
  using Row = decltype(RowOf(std::declval<Table>()));
  // Built once for each table type, at its first use, and then shared by later loads.
  static const std::vector<Field> columns = FieldsOf<Row>();
  Table table;
  ForEachRow(
      name, rows,
      [&](const Json& cells) {
        Row row;
        ReadCells(columns, &row, cells);
        // A row with a false Status is left out, but only after its cells were read, so a bad cell
        // in it is still a fault. Its key is not checked and may repeat that of another row.
        if (row.Status) AddRow(table, std::move(row));
      },
      onFault);
  WarnOfUnknownColumns(name, rows, columns);
  return table;
}

// A sheet has a row for each of its settings. Names must match exactly.
template <class Sheet>
Sheet ReadSheet(const std::string& name, const Json& rows) {
  static const std::vector<Field> settings = FieldsOf<Sheet>();
  Sheet sheet;
  ForEachRow(name, rows, [&](const Json& row) {
    // A row without both cells is passed over silently. A null or empty Value is not skipped as in
    // ReadCells, but goes to WriteCell.
    if (!row.contains("Key") || !row.contains("Value")) return;
    auto key = row["Key"].get<std::string>();
    // If a key occurs twice, the later row overwrites the earlier one. An unknown key is logged
    // and does not stop the load.
    if (const Field* setting = FindExactColumn(settings, key))
      WriteCell(*setting, &sheet, row["Value"]);
    else
      Log::Error("[DATA CONTAINER] Key {} was not found.", key);
  });
  // Runs after the last row, when the settings from the sheet are in place.
  sheet.Initialize();
  return sheet;
}
}  // namespace

void DataContainer::AddDataTableJson(const std::string& tableName, const std::string& jsonString) {
  // Blank names and texts are ignored, so such a table later counts as missing in Parse. A second
  // text for the same name replaces the first.
  if (!TextUtil::IsBlank(tableName) && !TextUtil::IsBlank(jsonString)) _loadedDataTableTexts[tableName] = jsonString;
}

void DataContainer::SetDataTablesLoaded(bool isLoaded) {
  IsDataTablesLoaded = isLoaded;
  if (!isLoaded)
    CrashLog::LogCrashReport("The data tables could not be loaded from the assets", CrashLogLevel::Warning);
}

Json DataContainer::Parse(const std::string& tableName) const {
  auto text = _loadedDataTableTexts.find(tableName);
  if (text == _loadedDataTableTexts.end()) throw std::out_of_range(fmt::format("Table \"{}\" is missing", tableName));
  try {
    Json rows = Json::parse(text->second);
    // Thrown inside the try block on purpose: the handler below adds the table name, as it does
    // for syntax errors.
    if (!rows.is_array()) throw std::runtime_error("the document is no list of rows");
    return rows;
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("Table \"{}\": {}", tableName, error.what()));
  }
}

// Keeps the old table, because others may still hold pointers to its rows.
template <class Table>
void DataContainer::Replace(Table& table, Table fresh) {
  // An empty table has no rows that anyone could point to, so it is not kept. The list grows with
  // each reload of a filled table.
  if (!table.empty()) _replacedTables.push_back(std::make_shared<Table>(std::move(table)));
  table = std::move(fresh);
}

template <class Table>
void DataContainer::Load(const std::string& name, Table& table) {
  // The new table is read completely before Replace touches the old one, so a fault while reading
  // leaves the old table in place.
  Replace(table, ReadTable<Table>(name, Parse(name)));
}

template <class Sheet>
void DataContainer::LoadSheet(const std::string& name, Sheet& sheet) {
  // Unlike a table, a sheet is overwritten in place and its old values are not kept.
  sheet = ReadSheet<Sheet>(name, Parse(name));
}

// The first cafe has no pass.
void DataContainer::LoadCafePasses() {
  Replace(CafePassDict, {});
  Replace(CafePassMissionDict, {});
  // The number of cafes comes from CafeDict, which must be loaded before. With 4 cafes, this loads
  // CafePass1 to CafePass3 and their missions.
  for (int cafe = 1; cafe < std::ssize(CafeDict); ++cafe) {
    Load(fmt::format("CafePass{}", cafe), CafePassDict[cafe]);
    Load(fmt::format("CafePassMission{}", cafe), CafePassMissionDict[cafe]);
  }
}

// Both indexes hold pointers into StoryUnlockConditionDict, so they must be rebuilt whenever that
// table is loaded. They are cleared first, since otherwise they would keep pointers to the rows of
// the replaced table.
void DataContainer::IndexStoryConditions() {
  StoryConditionDictByConditionType.clear();
  StoryConditionByCafeIndexAndConditionTypeDict.clear();
  for (const auto& [type, conditions] : StoryUnlockConditionDict) {
    for (const auto& [key, condition] : conditions) {
      StoryConditionDictByConditionType[condition.ConditionType].push_back(&condition);
      StoryConditionByCafeIndexAndConditionTypeDict[condition.CafeId][condition.ConditionType].push_back(&condition);
    }
  }
}

// A fault in one table ends the whole run: the tables before it are already new, those after it
// are untouched, and OnProcessDataComplete is not raised.
void DataContainer::ProcessData() {
  LoadSheet("Config", Config);
  LoadSheet("BrewingConfig", BrewingConfig);
  LoadSheet("RoastConfig", RoastConfig);
  LoadSheet("ManagerConfig", ManagerConfig);
  LoadSheet("MentoringConfig", MentoringConfig);
  LoadSheet("WorkerInteractionConfig", WorkerInteractionConfig);
  Load("BalanceConfig", BalanceConfigDict);
  LoadSheet("SuddenQuestConfig", SuddenQuestConfig);
  Load("Tower", TowerDict);
  Load("Product", ProductDict);
  Load("Recipe", RecipeDict);
  Load("RecipeLevel", RecipeLevelDict);
  Load("Worker", WorkerDict);
  Load("BuildOrder", BuildOrderDict);
  Load("Cat", CatDict);
  Load("CatBook", CatBookDict);
  Load("UserLevel", UserLevelDict);
  Load("PaidCheeseTowerLevel", PaidCheeseTowerLevelDict);
  Load("ShowcaseLevel", ShowcaseLevelDict);
  Load("ShowcaseSynergySkill", ShowcaseSynergySkillDict);
  Load("Cafe", CafeDict);
  Load("Sound", SoundDict);
  Load("ContentUnlock", ContentUnlockDict);
  Load("Fame", FameDict);
  Load("FameAcquire", FameAcquireDict);
  Load("Shop", ShopDict);
  Load("ShopPromotion", ShopPromotionDict);
  Load("ShopCoreReward", ShopCoreRewardDict);
  Load("TimeSkipPrice", TimeSkipPriceDict);
  Load("Stat", StatDict);
  Load("Logo", LogoDict);
  Load("Skin", SkinDict);
  Load("ItemPack", ItemPackDict);
  Load("MainQuest", MainQuestDict);
  Load("SpecialOrderQuest", SpecialOrderQuestDict);
  Load("MainStory", MainStoryDict);
  Load("CatStory", CatStoryDict);
  Load("StoryInfo", StoryInfoDict);
  Load("StoryUnlockCondition", StoryUnlockConditionDict);
  // Must follow the load of StoryUnlockConditionDict, whose rows it points to.
  IndexStoryConditions();
  Load("Mastery", MasteryDict);
  Load("CoffeeBean", CoffeeBeanDict);
  Load("CoffeeFlavor", CoffeeFlavorDict);
  Load("Manager", ManagerDict);
  Load("ManagerLevel", ManagerLevelDict);
  Load("ManagerPercentage", ManagerPercentageDict);
  Load("InteriorSpot", InteriorSpotDict);
  Load("InteriorPercentage", InteriorPercentageDict);
  Load("CoffeeBeanSkill", CoffeeBeanSkillDict);
  Load("CoffeeBeanCollectionSkill", CoffeeBeanCollectionSkillDict);
  Load("ManagerActiveSkill", ManagerActiveSkillDict);
  Load("ManagerFixedPassiveSkill", ManagerFixedPassiveSkillDict);
  Load("ManagerPassiveSkill", ManagerPassiveSkillDict);
  Load("ManagerCollectionSkill", ManagerCollectionSkillDict);
  Load("BoostSkill", BoostSkillDict);
  Load("SuddenQuestSkill", SuddenQuestSkillDict);
  Load("InteriorCollectionSkill", InteriorCollectionSkillDict);
  Load("PostReward", PostRewardDict);
  Load("AttendanceReward", AttendanceRewardDict);
  Load("MentoringHonorReward", MentoringHonorRewardDict);
  Load("MentoringGachaReward", MentoringGachaRewardDict);
  Load("ShopDailyGiftReward", ShopDailyGiftRewardDict);
  Load("ManagerSkillReward", ManagerSkillRewardDict);
  Load("ChestReward", ChestRewardDict);
  // Needs CafeDict from above, to know how many passes there are.
  LoadCafePasses();
  Load("SeasonalProduct", SeasonalProductDict);
  Load("SeasonalRecipe", SeasonalRecipeDict);
  Load("SeasonalDice", SeasonalDiceDict);
  Load("SeasonalPassReward", SeasonalPassRewardDict);
  Load("SeasonalMission", SeasonalMissionDict);
  Load("Achievement", AchievementDict);
  Load("AchievementTrophy", AchievementTrophyDict);
  Load("OnboardingQuest", OnboardingQuestDict);
  Load("OnboardingQuestReward", OnboardingQuestRewardDict);
  Load("OnboardingQuestType", OnboardingQuestTypeDict);
  LoadSheet("OnboardingQuestRewardConfig", OnboardingQuestRewardConfig);

  // Raised only after everything is loaded, so handlers can use all the tables. They are then
  // dropped, and whoever wants to hear of the next load must register again.
  OnProcessDataComplete.Raise();
  OnProcessDataComplete.Clear();
}

// Reads a table from a chart that the backend has delivered. A bad row is reported and left out,
// so the other rows stay usable. The caller gets a table of its own, and nothing is stored in the
// container.
template <class Row>
DataContainer::Dict<Row> DataContainer::GetChart(const std::string& chartName) {
  auto chart = BackendManager::Instance()->ChartPayloadDict.Find(chartName);
  if (!chart) throw std::out_of_range(fmt::format("Chart \"{}\" was not fetched", chartName));
  return ReadTable<Dict<Row>>(chartName, chart->at("rows"), [](const std::string& fault) {
    CrashLog::LogCrashReportException(std::runtime_error(fault));
  });
}
// The body of GetChart is visible only in this source file, so each row type that other files ask
// for needs an instantiation here. Without it, the program does not link.
template DataContainer::Dict<DataTable::SeasonalEvent> DataContainer::GetChart<DataTable::SeasonalEvent>(
    const std::string&);
template DataContainer::Dict<DataTable::ShopSellByDate> DataContainer::GetChart<DataTable::ShopSellByDate>(
    const std::string&);
