namespace Quill.Network;

partial class News() : CommandBase("news")
{
    partial class Answer { public Common.NewsData[] news_list; }
}
