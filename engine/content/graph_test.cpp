/*
 * Tests graphs from JSON text to linked nodes, and the reader of delimited text. Read goes through
 * the steps of loading in their order: it registers the node classes, since "is" names them, reads
 * the fields strictly, and calls OnLoaded, which links and checks. Bad input must end in a
 * std::runtime_error.
 */
#include "engine/content/graph.h"

#include "engine/content/delimited_text.h"
#include "engine/content/field_json.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace {

struct Saying : GraphNode {
    static void Describe(Fields<Saying>& fields) {
        fields.Base<GraphNode>();
        fields.Add<&Saying::text>();
    }
    std::string text;
};

// Adds no field, but lets a test see that the class named by "is" is the one that was made.
struct Question : Saying {
    static void Describe(Fields<Question>& fields) { fields.Base<Saying>(); }
};

void Read(Graph& graph, const char* nodes) {
    RegisterClasses<Saying, Question>();
    FieldReader(FieldReader::Unknown::Refused)
        .Read(ClassOf<Graph>(), &graph, Json{{"m_nodes", ParseJson(nodes, "graph")}});
    graph.OnLoaded();
}

} // namespace

TEST(Graphs, LeadFromNodeToNodeThroughNamedPorts) {
    Graph graph;
    // Hello leads to a node that comes later in the list, and Ask leads back to it, so order
    // doesn't matter and circles are allowed.
    Read(graph, R"([
        {"is": "Saying", "m_name": "Hello", "text": "Hi.", "m_outputs": [{"port": "Output", "to": "Ask"}]},
        {"is": "Question", "m_name": "Ask", "m_outputs": [
            {"port": "Option 0", "to": "Hello"}, {"port": "Option 1"}]}])");
    GraphNode* ask = graph.Find("Hello")->Next("Output");
    ASSERT_EQ(ask, graph.Find("Ask"));
    EXPECT_EQ(graph.Nodes()[1].Class(), &ClassOf<Question>());
    EXPECT_EQ(ask->Next("Option 0"), graph.Find("Hello"));
    // This port exists without a connection, unlike Option 2 below, which isn't there at all.
    EXPECT_EQ(ask->Next("Option 1"), nullptr);
    EXPECT_TRUE(ask->FindOutput("Option 1"));
    EXPECT_FALSE(ask->FindOutput("Option 2"));
}

TEST(Graphs, RefuseWhatLeadsNowhereOrStandsThereTwice) {
    // In turn: a name twice, a connection to a missing node, a port twice.
    for (const char* nodes :
         {R"([{"is": "Saying", "m_name": "A"}, {"is": "Saying", "m_name": "A"}])",
          R"([{"is": "Saying", "m_name": "A", "m_outputs": [{"port": "Output", "to": "B"}]}])",
          R"([{"is": "Saying", "m_name": "A", "m_outputs": [{"port": "x"}, {"port": "x"}]}])"}) {
        Graph graph;
        EXPECT_THROW(Read(graph, nodes), std::runtime_error) << nodes;
    }
}

TEST(DelimitedText, QuotedCellsMayHoldAnything) {
    using Rows = std::vector<std::vector<std::string>>;
    // In 1|| the last delimiter still opens a cell, so there are three; a line break at the end
    // adds no row.
    const std::pair<const char*, Rows> cases[] = {
        {"", {}},
        {"ID|Name\r\n1|a b\r\n", {{"ID", "Name"}, {"1", "a b"}}},
        {"1||\n|\n", {{"1", "", ""}, {"", ""}}},
        {"\"a|b\"|\"say \"\"hi\"\"\"|\"two\nlines\"", {{"a|b", "say \"hi\"", "two\nlines"}}},
        {"\"\"|x", {{"", "x"}}},
    };
    for (const auto& [text, rows] : cases) EXPECT_EQ(ReadDelimitedText(text, '|'), rows) << text;
    EXPECT_THROW(ReadDelimitedText("a\n\"never ends|b\n", '|'), std::runtime_error);
}
