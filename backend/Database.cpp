#include "backend/Database.h"

#include <sqlite3.h>

namespace Backend {

std::string Database::Row::Text(size_t column) const {
    auto text = std::get_if<std::string>(&values_.at(column));
    return text ? *text : std::string();
}

int64_t Database::Row::Number(size_t column) const {
    auto number = std::get_if<int64_t>(&values_.at(column));
    return number ? *number : 0;
}

Database::Database(const std::filesystem::path& file) : folder_(file.parent_path()) {
    if (sqlite3_open_v2(file.c_str(), &handle_, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr) !=
        SQLITE_OK) {
        std::string why = handle_ ? sqlite3_errmsg(handle_) : "out of memory";
        sqlite3_close(handle_);
        throw std::runtime_error("can't open " + file.string() + ": " + why);
    }
    // Whoever knows a device's id gets at its player: no other user of the computer may read it here. A new log does as the file.
    using enum std::filesystem::perms;
    std::error_code isMissing;
    for (const char* part : {"", "-wal"}) std::filesystem::permissions(file.string() + part, owner_read | owner_write, isMissing);
    sqlite3_busy_timeout(handle_, 2000);
    // A killed program loses nothing either way. Waiting for the disk only when the log is folded in, and not at the start and
    // the end, keeps both to a millisecond.
    sqlite3_db_config(handle_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    try {
        // Shared, the log's index lies in a mapped file, and a disk that is full or gone ends whoever uses such a one.
        if (!IsShared) Execute("PRAGMA locking_mode = EXCLUSIVE");
        Execute("PRAGMA synchronous = OFF; PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON;");
    } catch (...) {
        sqlite3_close(handle_);
        throw;
    }
}

Database::~Database() {
    for (auto& [text, statement] : statements_) sqlite3_finalize(statement);
    sqlite3_close(handle_);
}

std::vector<Database::Row> Database::Ask(const std::string& text, std::initializer_list<Value> values) {
    sqlite3_stmt*& statement = statements_[text];
    if (!statement && sqlite3_prepare_v3(handle_, text.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
        Fail(text);

    struct Reset {
        sqlite3_stmt* statement;
        ~Reset() {
            sqlite3_reset(statement);
            sqlite3_clear_bindings(statement);
        }
    } reset{statement};

    int place = 0;
    for (const Value& value : values) {
        ++place;
        int result = SQLITE_OK;
        if (auto number = std::get_if<int64_t>(&value)) result = sqlite3_bind_int64(statement, place, *number);
        if (auto number = std::get_if<double>(&value)) result = sqlite3_bind_double(statement, place, *number);
        if (auto string = std::get_if<std::string>(&value))
            result = sqlite3_bind_text64(statement, place, string->data(), string->size(), SQLITE_STATIC, SQLITE_UTF8);
        if (result != SQLITE_OK) Fail(text);
    }

    std::vector<Row> rows;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        std::vector<Value> row;
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            switch (sqlite3_column_type(statement, column)) {
                case SQLITE_INTEGER: row.emplace_back(int64_t{sqlite3_column_int64(statement, column)}); break;
                case SQLITE_FLOAT: row.emplace_back(sqlite3_column_double(statement, column)); break;
                case SQLITE_NULL: row.emplace_back(nullptr); break;
                default: {
                    auto bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
                    row.emplace_back(std::string(bytes ? bytes : "", sqlite3_column_bytes(statement, column)));
                }
            }
        }
        rows.emplace_back(std::move(row));
    }
    if (result != SQLITE_DONE) Fail(text);
    return rows;
}

void Database::Execute(const char* text) {
    if (sqlite3_exec(handle_, text, nullptr, nullptr, nullptr) != SQLITE_OK) Fail(text);
}

int64_t Database::LastId() const { return sqlite3_last_insert_rowid(handle_); }

void Database::Fail(const std::string& what) const {
    const int code = sqlite3_errcode(handle_) & 0xff;
    const std::string why = std::string(sqlite3_errmsg(handle_)) + " in: " + what;
    if (code == SQLITE_NOTADB || code == SQLITE_CORRUPT) throw DamagedDatabase(why);
    if (code == SQLITE_BUSY) throw std::runtime_error("another program, such as a running game, has these data to itself");
    throw std::runtime_error(why);
}

// Inside the game it lies on the player's own disk. What the game's reserve of room (engine/data/Files.h) gives up there for a
// moment is the record's: the log of this file, which can't be folded in on a full disk, would grow by it with each save. That is
// less than this much. A newcomer, who can't begin without the services, needs twice as much.
bool Database::IsDiskFull() const {
    std::error_code unknown;
    const std::filesystem::space_info disk = std::filesystem::space(folder_, unknown);
    return !unknown && disk.available < 256 << 10;
}

Database::Step::Step(Database& database) : database_(database), changesBefore_(sqlite3_total_changes(database.handle_)) {
    database.Ask("BEGIN IMMEDIATE");
}

Database::Step::~Step() {
    if (kept_) return;
    try {
        database_.Ask("ROLLBACK");
    } catch (const std::exception&) {
        // The failure that ended the step has already rolled it back.
    }
}

void Database::Step::Keep() {
    const bool hasChanged = sqlite3_total_changes(database_.handle_) != changesBefore_;
    if (hasChanged && database_.IsDiskFull()) throw std::runtime_error("the disk is full");
    database_.Ask("COMMIT");
    kept_ = true;
}

}
