/*
 * Turns talks that are written as indented rows into dialogue graphs. RowsOfScript cuts the text
 * into rows, ReadTalkScript divides them at the headings, and a TalkWriter for each talk builds
 * its nodes as JSON, from which the graph is then read. Outputs wait as loose ends until the next
 * node takes them, and jumps are tied last, when all labels are known. The words go into the
 * shared profile as variables, and the nodes hold only tags for them. LoadTalkScript puts the
 * finished graphs into the catalogue.
 */
#include "npc/dialogue/talk_script.h"

#include "engine/storage/files.h"
#include "foundation/text/string_util.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace {

using engine::Json;
using Kelvane::StringUtil::Split;
using Kelvane::StringUtil::Trim;

// One row without its margins. The number counts from 1 for error messages and node names, and the
// indent counts characters, so a tab is as wide as one space.
struct ScriptRow {
    int number;
    size_t indent;
    std::string text;

    // For "* Yes | Ja" this is "*" and the rest is "Yes | Ja". A row without a space is all word,
    // and its rest is empty.
    std::string Word() const { return text.substr(0, text.find(' ')); }
    std::string Rest() const { return std::string(Trim(text.substr(Word().size()))); }
};

std::vector<ScriptRow> RowsOfScript(std::string_view script) {
    std::vector<ScriptRow> rows;
    int number = 0;
    for (const std::string& written : Split(script, "\n")) {
        number++;
        const std::string text(Trim(written));
        // A row that begins with a bar continues the one before, so languages can stand below each
        // other: "Smith: Hello" and "| Hallo" become "Smith: Hello| Hallo", with the number of the
        // first. Empty rows and remarks in between do not part them.
        if (text.starts_with('|') && !rows.empty())
            rows.back().text += text;
        else if (!text.empty() && !text.starts_with('#'))
            rows.push_back({number, written.find_first_not_of(" \t"), text});
    }
    return rows;
}

// Writes the nodes of one graph in their plain form. Outputs stay loose until the next node comes,
// which is how branches meet again.
class TalkWriter {
public:
    // The first row is the heading.
    TalkWriter(std::span<const ScriptRow> rows, const engine::Catalogue::File& file,
               DialogueProfile& profile)
        : m_rows(rows), m_file(file), m_profile(profile), m_row(&rows.front()) {}

    std::unique_ptr<GraphSpace::DialogueGraph> Write() {
        m_name = Take().Rest();
        // Read looks for this node by its name, and End is what closed branches point to. The
        // start is opened below, so that the first row is tied to it like any other.
        m_nodes.push_back({{"is", "ProfileNode"}, {"m_name", "Profile"}});
        m_nodes.push_back({{"is", "CommentNode"}, {"m_name", "End"}});
        m_nodes.push_back({{"is", "StartNode"}, {"m_name", "Start"}});
        Open(m_nodes.size() - 1, GraphSpace::StartNode::k_port);
        WriteBlock(0);
        End();
        // Only now, since a jump may lead to a label further down. The row is set back to the jump
        // so that an error names it.
        for (const auto& [jump, port] : m_jumps) {
            m_row = jump;
            if (!m_labels.contains(jump->Rest())) Fail("there is no such label before a node");
            Target(port) = m_labels[jump->Rest()];
        }
        return Read();
    }

private:
    // Indices and not references, because the arrays grow while ports are still waiting.
    struct Port {
        size_t node, output;
    };

    [[noreturn]] void Fail(const std::string& message) const {
        throw engine::ContentError(m_file.path.string(), m_row->number, message);
    }
    // Takes the next row and makes it the one that errors speak of. There must be one left.
    const ScriptRow& Take() {
        m_row = &m_rows.front();
        m_rows = m_rows.subspan(1);
        return *m_row;
    }
    bool NextIs(std::string_view word, size_t leastIndent) const {
        return !m_rows.empty() && m_rows[0].Word() == word && m_rows[0].indent >= leastIndent;
    }

    // Writes rows until one is indented less than asked. Options and checks call this again for
    // their branches, so the depth of the calls follows the indents. A speaker's word includes his
    // colon, which is why "end: no" is a line and not a command.
    void WriteBlock(size_t leastIndent) {
        while (!m_rows.empty() && m_rows.front().indent >= leastIndent) {
            const ScriptRow& row = Take();
            const std::string word = row.Word();
            if (word == "*")
                WriteOptions(row.indent);
            else if (word == "ask")
                WriteCheck(row);
            else if (word == "do")
                Open(AddNode({{"is", "EventNode"}, {"EventName", row.Rest()}}), "Output");
            else if (word == "label")
                m_waitingLabels.push_back(row.Rest());
            else if (word == "goto")
                for (Port port : std::exchange(m_loose, {})) m_jumps.emplace_back(&row, port);
            else if (word == "end")
                End();
            else if (word == "with")
                ReadSettings(row.Rest());
            else
                WriteLine(row.text);
        }
    }

    void WriteLine(const std::string& text) {
        const size_t colon = text.find(':');
        // The speaker is a single word: in "Smith: Hi" the colon is at 5 and the first space at 6.
        // A space before the colon, or no colon, is refused.
        if (colon == text.npos || text.find(' ') < colon) Fail("expected \"Speaker: words\"");
        Open(AddNode({{"is", "DialogueNode"},
                      {"TalkingPerson", text.substr(0, colon)},
                      {"Dialogue", Json::array({AddWords(text.substr(colon + 1))})}}),
             "Output");
    }

    void WriteOptions(size_t indent) {
        const size_t node = AddNode({{"is", "OptionNode"}});
        std::vector<Port> behind;
        // The first option was already taken by WriteBlock, so only the later ones are taken here.
        // Deeper stars were used up by the branch before, and one with a smaller indent belongs to
        // an outer menu.
        for (int i = 0; i == 0 || NextIs("*", indent); i++) {
            if (i > 0) Take();
            m_nodes[node]["Option"].push_back({{"Text", AddWords(m_row->Rest())}});
            WriteBranch(node, fmt::format("Option {}", i), behind);
        }
        // All branches end loose together, so the row after the menu continues each of them.
        m_loose = behind;
    }

    void WriteCheck(const ScriptRow& row) {
        const size_t node = AddNode({{"is", "ReceiveFromCode"}, {"EventName", row.Rest()}});
        if (!NextIs("=", row.indent + 1)) Fail("expected \"= Answer\" below it");
        std::vector<Port> behind;
        while (NextIs("=", row.indent + 1)) {
            const std::string answer = Take().Rest();
            m_nodes[node]["ValueForCheck"].push_back({{"Value", answer}});
            // The output is named after the answer itself, where those of options are numbered.
            WriteBranch(node, answer, behind);
        }
        m_loose = behind;
    }

    void WriteBranch(size_t node, const std::string& port, std::vector<Port>& behind) {
        // Only this branch's own output may lead into its rows. The ends of earlier branches are
        // already kept in the caller's list.
        m_loose.clear();
        Open(node, port);
        // Without rows below it the block is empty and the output stays loose, so the choice leads
        // straight to what follows the whole menu.
        WriteBlock(m_row->indent + 1);
        // Otherwise the label would slip on to the next node outside the branch.
        if (!m_waitingLabels.empty()) Fail("a label stands before a node of its own branch");
        behind.insert(behind.end(), m_loose.begin(), m_loose.end());
    }

    // An option or an answer without a connection would be asked again.
    void End() {
        // Forgets all loose outputs, so the next row can be reached only through a label. A plain
        // output is left without a target.
        for (Port port : std::exchange(m_loose, {}))
            if (m_nodes[port.node]["m_outputs"][port.output]["port"] != "Output")
                Target(port) = "End";
    }

    size_t AddNode(Json node) {
        // After an end or a jump, a node without a label could never be reached.
        if (m_loose.empty() && m_waitingLabels.empty()) Fail("nothing leads here");
        const std::string name = fmt::format("Row {}", m_row->number);
        node["m_name"] = name;
        // The fields of a "with" row replace the node's own and are used up by it, so the node
        // after it starts without them.
        node.update(std::exchange(m_settings, Json::object()));
        for (Port port : std::exchange(m_loose, {})) Target(port) = name;
        for (const std::string& label : std::exchange(m_waitingLabels, {}))
            if (!m_labels.emplace(label, name).second) Fail("two labels are called " + label);
        m_nodes.push_back(std::move(node));
        return m_nodes.size() - 1;
    }

    void Open(size_t node, const std::string& port) {
        Json& outputs = m_nodes[node]["m_outputs"];
        // The index is taken before the output is added. The first time there is no array yet: its
        // size is 0, and adding makes it one.
        m_loose.push_back({node, outputs.size()});
        outputs.push_back({{"port", port}});
    }
    Json& Target(Port port) { return m_nodes[port.node]["m_outputs"][port.output]["to"]; }

    // Gives the tag that stands for them.
    std::string AddWords(std::string_view inAllLanguages) {
        // Key and row number make the variable's name, so words from different rows do not mix.
        ReplaceClass words{fmt::format("{}:{}", m_file.key, m_row->number)};
        for (const std::string& piece : Split(inAllLanguages, "|"))
            words.Value.emplace_back(Trim(piece));
        // With two languages "Hello | Hallo" passes, while "Hello" has too few and "Hello |" has
        // an empty one.
        if (words.Value.size() != m_profile.Language.size() || std::ranges::count(words.Value, ""))
            Fail(fmt::format("expected words in {} languages", m_profile.Language.size()));
        m_profile.ReplaceVariable.push_back(words);
        return fmt::format("<${}>", words.Variable);
    }

    void ReadSettings(const std::string& members) {
        // The row holds the inside of an object, so the braces are added here. Parsing does not
        // throw but gives a discarded value, which lets Fail name the row.
        m_settings = Json::parse("{" + members + "}", nullptr, false);
        if (m_settings.is_discarded()) Fail("expected fields, such as \"Width\": 400");
    }

    std::unique_ptr<GraphSpace::DialogueGraph> Read() {
        auto graph = std::make_unique<GraphSpace::DialogueGraph>();
        const Json plain = {{"m_host", engine::NameInKey(m_file.key)}, {"m_nodes", m_nodes}};
        try {
            engine::FieldReader(
                engine::FieldReader::Unknown::Refused,
                std::bind_front(&engine::Catalogue::FindAsset, &engine::Catalogue::Get()))
                .Read(engine::ClassOf<GraphSpace::DialogueGraph>(), graph.get(), plain);
            // Set directly, because the profile is at hand and need not be found by a key. It
            // comes before OnLoaded, so the graph is complete by then.
            static_cast<GraphSpace::ProfileNode&>(*graph->Find("Profile")).dialogueProfile =
                &m_profile;
            graph->OnLoaded();
        } catch (const std::runtime_error& problem) {
            // The current row is only where the writer stood last, so the talk's name is given as
            // well.
            Fail(fmt::format("in {}: {}", m_name, problem.what()));
        }
        return graph;
    }

    std::span<const ScriptRow> m_rows; // those that are still to be read
    const engine::Catalogue::File& m_file;
    DialogueProfile& m_profile;
    // The row that is being worked on, for messages and node names.
    const ScriptRow* m_row;

    std::string m_name;
    Json m_nodes = Json::array();
    Json m_settings = Json::object();
    std::vector<Port> m_loose;
    // Labels whose node has not come yet. Several may wait for the same one.
    std::vector<std::string> m_waitingLabels;
    std::map<std::string, std::string> m_labels;
    std::vector<std::pair<const ScriptRow*, Port>> m_jumps;
};

} // namespace

std::vector<ScriptedTalk> ReadTalkScript(std::string_view text, const engine::Catalogue::File& file,
                                         DialogueProfile& profile) {
    // The writers keep pointers into these rows, so they must stay unchanged until the last talk
    // is written.
    const std::vector<ScriptRow> rows = RowsOfScript(text);
    const auto isHeading = [](const ScriptRow& row) { return row.Word() == "=="; };
    if (!rows.empty() && !isHeading(rows[0]))
        throw engine::ContentError(file.path.string(), rows[0].number, "expected \"== Name\"");

    std::vector<ScriptedTalk> talks;
    for (auto heading = rows.begin(); heading != rows.end();) {
        const auto end = std::find_if(heading + 1, rows.end(), isHeading);
        // Each talk has its own writer, so labels hold only within their talk.
        talks.push_back({heading->Rest(), TalkWriter({heading, end}, file, profile).Write()});
        heading = end;
    }
    return talks;
}

void LoadTalkScript(engine::Catalogue& catalogue, const engine::Catalogue::File& file) {
    auto& profile = catalogue.Load<DialogueProfile>(DialogueProfile::k_key);
    for (auto& [name, graph] : ReadTalkScript(engine::ReadFile(file.path), file, profile)) {
        // Each talk gets a key of its own, made from the file's and its name.
        const auto part = file.Part(name);
        catalogue.Add(std::move(graph), part.key, part.labels);
    }
}
